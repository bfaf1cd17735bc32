/** On phones, React Native itself provides live reload. */
export {};
