// Set up when a test first asks for it, since most tests draw nothing.
jest.mock('@testing-library/react-native', () => {
  const library = jest.requireActual('@testing-library/react-native');
  // A busy machine needs its time. What never comes fails all the same.
  library.configure({ asyncUtilTimeout: 15_000 });
  return library;
});
