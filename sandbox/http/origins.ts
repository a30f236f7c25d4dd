import type { IncomingHttpHeaders } from 'node:http';
import type { FastifyReply, FastifyRequest } from 'fastify';

/** The app and the exchange have different hosts, so browsers require these CORS headers. */
export async function allowOrigins(request: FastifyRequest, reply: FastifyReply) {
  const { origin, 'access-control-request-headers': requestedHeaders } = request.headers;
  reply.header('access-control-allow-origin', origin ?? '*').header('vary', 'origin');
  if (request.method !== 'OPTIONS') return;
  return reply
    .header('access-control-allow-methods', 'GET, POST, HEAD')
    .header('access-control-allow-headers', requestedHeaders ?? '*')
    .header('access-control-max-age', '7200')
    .code(204)
    .send();
}

const LOCAL = /^(([a-z0-9-]+\.)*localhost|127\.0\.0\.1)$/;

/**
 * Returns whether a request comes from a program or page on this machine. Pages of other sites are
 * recognised by the origin, foreign domains that resolve to this machine (DNS rebinding) by the
 * host.
 */
export function isFromThisMachine({ host, origin }: IncomingHttpHeaders): boolean {
  return isLocal(`http://${host}`) && (origin === undefined || isLocal(origin));
}

function isLocal(url: string): boolean {
  try {
    return LOCAL.test(new URL(url).hostname);
  } catch {
    return false;
  }
}
