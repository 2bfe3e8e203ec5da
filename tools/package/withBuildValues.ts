import { writeFileSync } from 'node:fs';
import { type ConfigPlugin, withDangerousMod } from 'expo/config-plugins';
import { buildValues, KEPT } from './buildValues';

/** Keeps what the native project is made with: its settings are packed later, when the environment may be another. */
const withBuildValues: ConfigPlugin = (config) =>
  withDangerousMod(config, [
    'android',
    (native) => {
      writeFileSync(KEPT, JSON.stringify(buildValues(), null, 2));
      return native;
    },
  ]);

export default withBuildValues;
