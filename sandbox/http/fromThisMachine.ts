import type { IncomingHttpHeaders } from 'node:http';

const LOCAL = /^(([a-z0-9-]+\.)*localhost|127\.0\.0\.1)$/;

/**
 * Whether a request comes from a program or a page of this machine. A foreign page names itself as
 * the origin; one whose domain has been pointed here names that domain as the host.
 */
export function fromThisMachine({ host, origin }: IncomingHttpHeaders): boolean {
  return isLocal(`http://${host}`) && (origin === undefined || isLocal(origin));
}

function isLocal(address: string): boolean {
  try {
    return LOCAL.test(new URL(address).hostname);
  } catch {
    return false;
  }
}
