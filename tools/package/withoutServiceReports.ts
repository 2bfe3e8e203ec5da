/*
 * Edits the Android main application in two places: its imports, and the lines around the
 * lifecycle dispatcher's call. What that call does to crash handling is undone, and the app's own
 * HTTP clients come after it.
 */
import { type ConfigPlugin, withMainApplication } from 'expo/config-plugins';
import { rewrite } from './rewrite';

/**
 * The pattern takes one line break; this text begins and ends with one.
 */
const IMPORT = '\nimport com.facebook.react.modules.network.OkHttpClientProvider\n';

const START = '    ApplicationLifecycleDispatcher.onApplicationCreate(this)\n';

/**
 * The handler has to be read before START runs. Read afterwards, it could already be another one.
 */
const QUIET = `    val onCrash = Thread.getDefaultUncaughtExceptionHandler()
${START}    // That has started the performance service. It would send what a crash says, past the app's filters.
    Thread.setDefaultUncaughtExceptionHandler(onCrash)
    // These take the place of the service's connections, which would tell it of the servers that the app calls.
    OkHttpClientProvider.setOkHttpClientFactory {
      // One that a tunnel or a long sleep has cut never says so. Asked each minute, it gives way to another one.
      OkHttpClientProvider.createClientBuilder().pingInterval(1, java.util.concurrent.TimeUnit.MINUTES).build()
    }
`;

/** The performance service takes down crashes and calls as soon as the app starts, and has no setting against it. */
const withoutServiceReports: ConfigPlugin = (config) =>
  withMainApplication(config, (native) =>
    rewrite(native, [
      [/\n(?=import )/, IMPORT],
      [START, QUIET],
    ]),
  );

export default withoutServiceReports;
