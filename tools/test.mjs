/*
 * Prepares the setup, then runs check.mjs, Jest and Playwright in order.
 */
import { buildWeb, checkNode, ensureChromium, ensurePackages } from './setup.mjs';
import { step, tool } from './steps.mjs';

checkNode();
await ensurePackages();
await ensureChromium();
// Loaded only now: it uses packages itself.
await import('./check.mjs');
// A failing step exits the process, so nothing after it runs.
await step('Testing the rules', () => tool('jest', ['--silent']));
await buildWeb();
await step('Walking the journeys', () => tool('playwright', ['test']));
