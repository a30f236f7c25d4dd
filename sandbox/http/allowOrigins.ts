import type { FastifyReply, FastifyRequest } from 'fastify';

/** The app stands on another host than the exchange, so its browser asks whether it may call. */
export async function allowOrigins(request: FastifyRequest, reply: FastifyReply) {
  const { origin, 'access-control-request-headers': wanted } = request.headers;
  reply.header('access-control-allow-origin', origin ?? '*').header('vary', 'origin');
  if (request.method !== 'OPTIONS') return;
  return reply
    .header('access-control-allow-methods', 'GET, POST, HEAD')
    .header('access-control-allow-headers', wanted ?? '*')
    .header('access-control-max-age', '7200')
    .code(204)
    .send();
}
