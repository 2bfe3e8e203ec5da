/** The base address for what someone typed: without a scheme, http for local hosts and https for others. */
export function normalizeServerUrl(text: string): string {
  const address = text.trim().replace(/\/+$/, '');
  const scheme = /^https?:\/\//i.exec(address)?.[0];
  if (scheme) return scheme.toLowerCase() + address.slice(scheme.length);
  return `${isLocalHost(hostOf(address)) ? 'http' : 'https'}://${address}`;
}

/** Whether a host name or address belongs to this computer or to a local network. */
export function isLocalHost(host: string): boolean {
  const name = host.toLowerCase().replace(/^\[/, '').replace(/\]$/, '');
  if (name === 'localhost' || name === '::1' || /\.(localhost|local)$/.test(name)) return true;
  const groups = /^(\d{1,3})\.(\d{1,3})\.\d{1,3}\.\d{1,3}$/.exec(name);
  if (!groups) return false;
  const [first, second] = [Number(groups[1]), Number(groups[2])];
  return (
    first === 127 ||
    first === 10 ||
    (first === 192 && second === 168) ||
    (first === 169 && second === 254) ||
    (first === 172 && second >= 16 && second <= 31)
  );
}

/** Why the client may not use a normalised address, or null when it may. */
export function serverProblem(address: string, production: boolean): string | null {
  if (!/^https?:\/\/[^/\s]/i.test(address)) return "That doesn't look like a server address.";
  if (/^https:/i.test(address)) return null;
  if (production) return 'Wickloft only connects to servers over https.';
  if (isLocalHost(hostOf(address))) return null;
  return 'Only addresses on this computer or your local network can use http. Use https for anything else.';
}

/** The address without its scheme, for people. */
export function serverHost(address: string): string {
  return address.replace(/^https?:\/\//i, '');
}

function hostOf(address: string): string {
  return address
    .replace(/^[a-z]+:\/\//i, '')
    .replace(/[/?#].*$/s, '')
    .replace(/:\d+$/, '');
}
