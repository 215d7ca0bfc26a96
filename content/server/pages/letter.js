// A letter's page sends passwords as the game does: enciphered with the server's public key, in Base64. Browsers offer their own
// ciphers only to pages that came by HTTPS.
const bytesOf = text => Uint8Array.from(atob(text), letter => letter.charCodeAt(0));
const numberOf = bytes => BigInt("0x" + Array.from(bytes, byte => byte.toString(16).padStart(2, "0")).join(""));

// RSA with the padding of PKCS#1 v1.5. The key is an <RSAKeyValue> text.
function encipher(text, key) {
  const part = name => bytesOf(key.split(`<${name}>`)[1].split("<")[0]);
  const modulus = numberOf(part("Modulus")), size = part("Modulus").length, content = new TextEncoder().encode(text);
  const padding = crypto.getRandomValues(new Uint8Array(size - 3 - content.length)).map(byte => byte || 1);
  let power = numberOf([0, 2, ...padding, 0, ...content]), result = 1n;
  for (let exponent = numberOf(part("Exponent")); exponent > 0n; exponent >>= 1n) {
    if (exponent & 1n) result = result * power % modulus;
    power = power * power % modulus;
  }
  const hex = result.toString(16).padStart(size * 2, "0");
  return btoa(hex.replace(/../g, pair => String.fromCharCode(parseInt(pair, 16))));
}

if (typeof document !== "undefined")
  document.forms[0].addEventListener("submit", async event => {
    event.preventDefault();
    const {typed, again, password} = event.target.elements;  // only the last has a name, and leaves the page
    if (again && again.value !== typed.value) return alert("The two differ. / 两次输入不一致");
    password.value = encipher(typed.value, await (await fetch("/public_key")).text());
    event.target.submit();
  });
