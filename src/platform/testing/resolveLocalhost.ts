/**
 * Browsers resolve `api.localhost` themselves. Node.js needs the IP address, and the original host
 * for the `host` header.
 */
export function resolveLocalhost(originalUrl: string) {
  const url = new URL(originalUrl);
  const { host } = url;
  if (url.hostname.endsWith('.localhost')) url.hostname = '127.0.0.1';
  return { url, host };
}
