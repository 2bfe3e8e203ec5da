/*
 * Tables of inputs and results for the address functions: typed text becomes a base address, which
 * is then judged and shown.
 */
import { isLocalHost, normalizeServerUrl, serverHost, serverProblem } from './address';

// Only the scheme is put in lower case; host and path keep their capitals. [::1]:3000 loses its
// port and then its brackets before it is compared with ::1.
test.each([
  [' team.example/ ', 'https://team.example'],
  ['team.example/chat//', 'https://team.example/chat'],
  ['HTTPS://Team.Example/Chat', 'https://Team.Example/Chat'],
  ['HTTP://team.example', 'http://team.example'],
  ['192.168.1.20:8080', 'http://192.168.1.20:8080'],
  ['localhost:3000', 'http://localhost:3000'],
  ['studio.local', 'http://studio.local'],
  ['[::1]:3000', 'http://[::1]:3000'],
  ['notlocalhost', 'https://notlocalhost'],
])('%s becomes %s', (typed, address) => expect(normalizeServerUrl(typed)).toBe(address));

// 172.15 and 172.32 sit just outside the private range of 16 to 31. The IPv4 pattern is anchored
// at both ends, so 10.0.0.1.evil.example doesn't count as a 10 address.
test.each([
  ['LOCALHOST', true],
  ['app.localhost', true],
  ['127.9.9.9', true],
  ['10.0.0.1', true],
  ['169.254.1.1', true],
  ['172.15.0.1', false],
  ['172.16.0.1', true],
  ['172.31.0.1', true],
  ['172.32.0.1', false],
  ['192.167.0.1', false],
  ['10.0.0.1.evil.example', false],
  ['[::1]', true],
  ['fe80::1', false],
])('%s is local: %s', (host, local) => expect(isLocalHost(host)).toBe(local));

const NO_ADDRESS = "That doesn't look like a server address.";
const ONLY_HTTPS = 'Wickloft only connects to servers over https.';
const ONLY_LOCAL =
  'Only addresses on this computer or your local network can use http. Use https for anything else.';

// The host ends at the first slash, so localhost in a path doesn't make team.example local.
test.each([
  ['https://team.example', true, null],
  ['http://localhost:3000', true, ONLY_HTTPS],
  ['http://localhost:3000', false, null],
  ['http://team.example', false, ONLY_LOCAL],
  ['http://team.example/localhost', false, ONLY_LOCAL],
  ['https:// team.example', true, NO_ADDRESS],
  ['https://', true, NO_ADDRESS],
  ['ftp://team.example', false, NO_ADDRESS],
])('%s, production %s', (address, production, problem) =>
  expect(serverProblem(address, production)).toBe(problem),
);

// The port stays, as it is part of what tells servers apart.
test('people read an address without its scheme', () =>
  expect(serverHost('https://team.example:8443')).toBe('team.example:8443'));
