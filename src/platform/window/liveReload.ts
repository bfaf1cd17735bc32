/** React Native itself brings live reload to phones. */
export {};
