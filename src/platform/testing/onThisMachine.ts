/** Browsers find "api.localhost" by themselves; Node.js has to be told where it is, and whom it asks for. */
export function onThisMachine(address: string) {
  const url = new URL(address);
  const { host } = url;
  if (url.hostname.endsWith('.localhost')) url.hostname = '127.0.0.1';
  return { url, host };
}
