
// Content may name them already. Whoever builds one takes its line along.
