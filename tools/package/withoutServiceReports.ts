import { type ConfigPlugin, withMainApplication } from 'expo/config-plugins';

const START = '    ApplicationLifecycleDispatcher.onApplicationCreate(this)\n';

const QUIET = `    val onCrash = Thread.getDefaultUncaughtExceptionHandler()
${START}    // The performance service would send what a crash says, past the app's filters, and which servers the app calls.
    Thread.setDefaultUncaughtExceptionHandler(onCrash)
    // A connection that a tunnel or a long sleep has cut never says so. Asked each minute, it gives way to another one.
    OkHttpClientProvider.setOkHttpClientFactory {
      OkHttpClientProvider.createClientBuilder().pingInterval(1, java.util.concurrent.TimeUnit.MINUTES).build()
    }
`;

const IMPORT = '\nimport com.facebook.react.modules.network.OkHttpClientProvider\n';

/** The performance service takes down crashes and calls as soon as the app starts, and has no setting against it. */
const withoutServiceReports: ConfigPlugin = (config) =>
  withMainApplication(config, (native) => {
    const { contents } = native.modResults;
    // A project that is there already is made over.
    if (contents.includes(QUIET)) return native;
    if (!contents.includes(START)) throw new Error('There is no place to quiet the performance service.');
    native.modResults.contents = contents.replace(START, QUIET).replace(/\n(?=import )/, IMPORT);
    return native;
  });

export default withoutServiceReports;
