module.exports = (api) => {
  const test = api.env('test');
  return {
    presets: ['babel-preset-expo'],
    // Jest loads modules in one way only, those that the client loads later as well.
    plugins: test ? ['dynamic-import-node'] : [],
  };
};
