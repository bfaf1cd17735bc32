// A mock factory runs only when a test first imports the library, and most tests do not render anything.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  // A busy machine needs more time than the default.
  library.configure({ asyncUtilTimeout: 15_000 });
  return library;
});
