/** The phone's services, of which the tests need few answers: most do nothing, and have nothing to tell. */

type Answers = Record<string, unknown>;

const ANSWERS: Record<string, Answers> = {
  ExpoAppMetrics: { getMainSession: () => ({ addMetric() {} }) },
  ExpoApplication: { nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1' },
  ExpoCrypto: { getRandomValues: (bytes: Uint8Array) => bytes.fill(7) },
  ExpoDevice: { deviceName: 'Phone' },
  ExpoLocalization: {
    getLocales: () => [{ languageTag: 'en-US' }],
    getCalendars: () => [{ timeZone: 'Europe/Lisbon', firstWeekday: 2 }],
  },
  ExpoNotificationPermissionsModule: { getPermissionsAsync: async () => ({ granted: true }) },
  ExpoObserve: { getIntegrations: () => ({}) },
  ExpoUpdates: { isEnabled: false, initialContext: {}, manifestString: null },
  ExponentConstants: { manifest: { scheme: 'wickloft' }, executionEnvironment: 'bare' },
};

/**
 * Makes up whatever isn't in the answers when it is first asked for, and keeps it, so that the
 * same name gives the same function or class again. For example, `getThingAsync` answers a promise
 * of null, and `getThing` undefined.
 */
function service(answers: Answers = {}): object {
  const known: Answers = {
    addListener: () => ({ remove() {} }),
    getConstants: () => ({}),
    ...answers,
  };
  return new Proxy(known, {
    get(_, name) {
      // With a made-up `then`, a service that is awaited would pass for a promise that never
      // settles.
      if (typeof name === 'symbol' || name in known || name === 'then') return known[String(name)];
      // Names with a capital are classes, which libraries extend.
      if (/^[A-Z]/.test(name)) known[name] = class extends globalThis.expo.SharedObject {};
      else known[name] = () => (name.endsWith('Async') ? Promise.resolve(null) : undefined);
      return known[name];
    },
  });
}

/** Gives the libraries their services. */
export function installModules(more: Record<string, Answers>): void {
  // An entry in `more` replaces the one of the same name as a whole.
  const answers = { ...ANSWERS, ...more };
  const services: Record<string, object | null> = { ExpoGo: null };
  const find = (name: string) => {
    // ExpoGo is named with null and stays so; other names get a service, made once.
    services[name] ??= name in services ? null : service(answers[name]);
    return services[name];
  };
  globalThis.expo.modules = new Proxy({}, { get: (_, name) => find(String(name)) });
  globalThis.expo.getViewConfig = () => ({ validAttributes: {}, directEventTypes: {} });

  // React Native has stand-ins of its own for tests.
  const { NativeModules: own } = require('react-native');
  Object.assign(globalThis, {
    __turboModuleProxy: (name: string) => (name in own && !(name in answers) ? null : find(name)),
  });
  // Libraries have to be required after this, or they may hold on to modules loaded earlier.
  jest.resetModules();
}
