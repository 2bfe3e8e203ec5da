/*
 * Checks the verdict of usableRule on a table of rules, among them wrappers, script parts and
 * missing input.
 */
import { usableRule } from './capabilities';

test.each([
  ['Bash(git status)', true],
  ['Bash(make test:*)', true],
  ['Bash(./scripts/release.sh --dry-run)', true],
  ['Bash(format src)', true],
  ['WebFetch(domain:harbor.example)', true],
  ['bash(sudo reboot)', true],
  ['Bash(sudo make install:*)', false],
  ['Bash(sudo:*)', false],
  ['Bash(/usr/bin/env node)', false],
  ['Bash( . ./secrets)', false],
  ['Bash(for f in *; do rm $f; done)', false],
  ['Bash(for f in *\ndo rm $f\ndone)', false],
  ['Bash([[ -f x ]] && y)', false],
  ['', false],
  [undefined, false],
])('%j may stand for good: %s', (rule, usable) => {
  // Boolean treats null, given for a rule that is too wide, like the empty or undefined rule
  // handed back unchanged.
  expect(Boolean(usableRule(rule))).toBe(usable);
});
