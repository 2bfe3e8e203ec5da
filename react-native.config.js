/** The phone's web view comes from `modules/web-frame`, which closes what the library leaves open. */
module.exports = {
  dependencies: {
    'react-native-webview': {
      platforms: {
        android: {
          packageImportPath: 'import app.wickloft.webframe.ClosedWebViewPackage;',
          packageInstance: 'new ClosedWebViewPackage()',
        },
      },
    },
  },
};
