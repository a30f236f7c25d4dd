import { setTimeout as wait } from 'node:timers/promises';
import type { FastifyReply, FastifyRequest } from 'fastify';
import { isControlRequest } from '../addControlRoutes';
import type { Exchange } from '../Exchange';
import { inLanguage } from './inLanguage';
import { envelope } from './route';

const MAINTENANCE = { en: 'The exchange is being maintained', zh: '交易所维护中，请稍后再试' };

/**
 * Applies the current scenario to a request before it is handled: no connection, a delay,
 * maintenance, or a forced response.
 */
export async function applyConditions(
  { conditions }: Exchange,
  request: FastifyRequest,
  reply: FastifyReply,
) {
  if (isControlRequest(request.url)) return;
  if (!conditions.online) {
    reply.hijack();
    request.raw.destroy();
    return;
  }
  if (conditions.latency > 0) await wait(conditions.latency);
  if (conditions.maintenance) {
    return reply.code(503).send(envelope('503', inLanguage(request, MAINTENANCE), null));
  }
  const forced = conditions.claimForcedResponse(request.url.split('?')[0] ?? '');
  if (!forced) return;
  reply.code(forced.status);
  if (forced.html !== null) return reply.type('text/html').send(forced.html);
  return reply.send(envelope(forced.code, forced.msg, forced.data));
}
