/*
 * Turns RSA keys from XML into the library's form and back, and enciphers or deciphers short texts
 * with them. ReadKey and WriteKey go through the same table of parts, so what one writes the other
 * finds. Transform holds the steps that both directions share. A key or a text that can't be used
 * comes out as an empty text, while a failure in making new keys raises an error.
 */
#include "protocol/rsa_util.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

#include <memory>
#include <span>
#include <stdexcept>
#include <vector>

#include "protocol/digests.h"

namespace {

// The deleter is a type without state, so the pointer needs no function handed to it. Each handle
// is released on every way out, the early returns included.
template <class T, void (*release)(T*)> using Owned = std::unique_ptr<T, decltype([](T* held) { release(held); })>;
using Key = Owned<EVP_PKEY, EVP_PKEY_free>;
using Context = Owned<EVP_PKEY_CTX, EVP_PKEY_CTX_free>;
using Number = Owned<BIGNUM, BN_clear_free>;

struct KeyPart {
    std::string element;
    const char* parameter;
};

// A public key has the first two.
std::span<const KeyPart> Parts(bool with_private) {
    // The order matters: the two public parts must stay in front, because a public key is cut from
    // the beginning of this list.
    static const KeyPart parts[] = {{"Modulus", OSSL_PKEY_PARAM_RSA_N},
                                    {"Exponent", OSSL_PKEY_PARAM_RSA_E},
                                    {"P", OSSL_PKEY_PARAM_RSA_FACTOR1},
                                    {"Q", OSSL_PKEY_PARAM_RSA_FACTOR2},
                                    {"DP", OSSL_PKEY_PARAM_RSA_EXPONENT1},
                                    {"DQ", OSSL_PKEY_PARAM_RSA_EXPONENT2},
                                    {"InverseQ", OSSL_PKEY_PARAM_RSA_COEFFICIENT1},
                                    {"D", OSSL_PKEY_PARAM_RSA_D}};
    return std::span(parts).first(with_private ? std::size(parts) : 2);
}

std::string Element(const std::string& xml, const std::string& name) {
    const std::size_t open = xml.find("<" + name + ">"), close = xml.find("</" + name + ">");
    // An element that is missing, or closed before it is opened, gives the empty text, which
    // ReadKey takes for a missing part.
    if (open == xml.npos || close == xml.npos || close < open) return "";
    const std::size_t begin = open + name.size() + 2;
    return xml.substr(begin, close - begin);
}

const unsigned char* Bytes(const std::string& text) { return reinterpret_cast<const unsigned char*>(text.data()); }
unsigned char* Bytes(std::string& text) { return reinterpret_cast<unsigned char*>(text.data()); }

Key ReadKey(const std::string& xml, bool with_private) {
    const std::string value = Element(xml, "RSAKeyValue");
    // The numbers must live until OSSL_PARAM_BLD_to_param has run, so they are kept in a vector
    // beside the builder.
    const Owned<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    std::vector<Number> numbers;  // the builder only points at them
    for (const KeyPart& part : Parts(with_private)) {
        const std::string bytes = protocol::FromBase64(Element(value, part.element)).value_or("");
        // One absent part spoils the whole key: a public key's text given where a private one is
        // needed fails here at "P".
        if (bytes.empty()) return nullptr;
        numbers.emplace_back(BN_bin2bn(Bytes(bytes), int(bytes.size()), nullptr));
        if (!OSSL_PARAM_BLD_push_BN(builder.get(), part.parameter, numbers.back().get())) return nullptr;
    }
    const Owned<OSSL_PARAM, OSSL_PARAM_free> parameters(OSSL_PARAM_BLD_to_param(builder.get()));
    const Context context(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    EVP_PKEY* key = nullptr;
    // If a step fails, key stays null, and Transform answers a null key with the empty text.
    if (context && EVP_PKEY_fromdata_init(context.get()) > 0)
        EVP_PKEY_fromdata(context.get(), &key, with_private ? EVP_PKEY_KEYPAIR : EVP_PKEY_PUBLIC_KEY, parameters.get());
    return Key(key);
}

std::string WriteKey(const Key& key, bool with_private) {
    std::string xml = "<RSAKeyValue>";
    for (const KeyPart& part : Parts(with_private)) {
        BIGNUM* found = nullptr;
        if (!EVP_PKEY_get_bn_param(key.get(), part.parameter, &found)) throw std::runtime_error("the key has no " + part.element);
        // The library has allocated this number because found was null. The owner frees it, and
        // wipes it first, as it may be a private part.
        const Number number(found);
        // The bytes are the shortest form, highest first: an exponent of 65537 takes three, 01 00
        // 01, and is written as "AQAB".
        std::string bytes(BN_num_bytes(found), '\0');
        BN_bn2bin(found, Bytes(bytes));
        xml += "<" + part.element + ">" + protocol::ToBase64(bytes) + "</" + part.element + ">";
    }
    return xml + "</RSAKeyValue>";
}

template <class Begin, class Work> std::string Transform(const Key& key, const std::string& input, Begin begin, Work work) {
    if (!key) return "";
    const Context context(EVP_PKEY_CTX_new(key.get(), nullptr));
    // The output can't be longer than the modulus, 128 bytes for a key of 1,024 bits. The call
    // gets that room in size and puts the true count there, to which the text is then cut.
    std::string output(EVP_PKEY_get_size(key.get()), '\0');
    std::size_t size = output.size();
    const bool good = context && begin(context.get()) > 0 && EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) > 0 &&
                      work(context.get(), Bytes(output), &size, Bytes(input), input.size()) > 0;
    output.resize(good ? size : 0);
    return output;
}

}  // namespace

std::string RSAUtil::RSAEncrypt(const std::string& content, const std::string& key) {
    return protocol::ToBase64(Transform(ReadKey(key, false), content, EVP_PKEY_encrypt_init, EVP_PKEY_encrypt));
}

std::string RSAUtil::RSADecrypt(const std::string& content, const std::string& key) {
    const std::optional<std::string> bytes = protocol::FromBase64(content);
    return bytes ? Transform(ReadKey(key, true), *bytes, EVP_PKEY_decrypt_init, EVP_PKEY_decrypt) : "";
}

RSAUtil::KeyPair RSAUtil::MakeKeys() {
    const Key key(EVP_RSA_gen(1024));
    if (!key) throw std::runtime_error("no RSA key could be made");
    return {WriteKey(key, false), WriteKey(key, true)};
}
