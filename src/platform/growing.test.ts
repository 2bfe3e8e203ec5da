// Loads the module afresh for each version, as it reads version and height only once: half of 800
// gives 400.
test.each([
  [26, 400],
  [27, 400],
  [28, undefined],
])('on API level %i a field is at most %s high', (version, most) => {
  jest.isolateModules(() => {
    const { Dimensions, Platform } = require('react-native');
    jest.spyOn(Platform, 'Version', 'get').mockReturnValue(version);
    jest.spyOn(Dimensions, 'get').mockReturnValue({ width: 400, height: 800 });
    expect(require('./growing').severalLines.maxHeight).toBe(most);
  });
});
