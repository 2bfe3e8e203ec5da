const { existsSync, readFileSync } = require('node:fs');
const { join } = require('node:path');

// Plain JavaScript: the app's settings can't import anything else on the oldest Node.

/** What a build fixes, as the builder's environment names it. The key for a release isn't among it. */
const NAMES = /** @type {const} */ ([
  'WICKLOFT_VARIANT',
  'WICKLOFT_BUILD',
  'WICKLOFT_PUSH_PROJECT',
  'WICKLOFT_CRASH_KEY',
  'WICKLOFT_UPDATE_HOST',
  'WICKLOFT_SCRIPT_UPDATES',
]);

/** Beside the native project that was made with them, and gone together with it. */
const KEPT = join(__dirname, '..', '..', 'android', 'wickloft.json');

/** Whether this process makes the native project. */
const makesProject = ['prebuild', 'run:android'].some((command) => process.argv.includes(command));

/**
 * The native project is made with what the environment says. What comes after it (the package's own settings and
 * scripts for packages that are out) keeps to that, whatever the environment says by then.
 *
 * @returns {Partial<Record<(typeof NAMES)[number], string>>}
 */
function buildValues() {
  if (!makesProject && existsSync(KEPT)) return JSON.parse(readFileSync(KEPT, 'utf8'));
  return Object.fromEntries(NAMES.map((name) => [name, process.env[name]]));
}

module.exports = { KEPT, buildValues, makesProject };
