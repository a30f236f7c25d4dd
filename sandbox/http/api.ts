import { Readable } from 'node:stream';
import Fastify, { type FastifyInstance, type FastifyRequest } from 'fastify';
import { isRecord, parseJson } from '@/lib/read';
import type { Exchange } from '../Exchange';
import { restoreRealIds, stringifySparse, toSparseResponse } from '../toSparse';
import { applyConditions } from './applyConditions';
import { breakRecords } from './breakRecords';
import { inLanguage, loadTraditionalChinese } from './inLanguage';
import { allowOrigins } from './origins';
import { forceSmallerPages } from './readPage';
import { refusals } from './refusals';
import { respondOnce } from './respondOnce';
import {
  type Call,
  deviceIdOf,
  envelope,
  RawResponse,
  Redirect,
  Refusal,
  type Route,
  StreamedResponse,
} from './route';

const TOKEN_HEADER = 'raduvaza-token';

/**
 * The sandbox also simulates services of other companies. Any page may call them, even while
 * `blocksWebPages` is on.
 */
const isExternalService = (path: string) => /^\/(captcha|outside)\//.test(path);

const asRecord = (value: unknown) => (isRecord(value) ? value : {});

/** Creates the HTTP API of the exchange. Every JSON response is an envelope. */
export function createApi(exchange: () => Exchange, routes: readonly Route[]): FastifyInstance {
  const api = Fastify({ bodyLimit: 12 * 1024 * 1024 });

  // The client also sends "application/json" with requests that have no body.
  api.addContentTypeParser('application/json', { parseAs: 'string' }, (_request, text, done) => {
    try {
      done(null, text === '' ? null : parseJson(String(text)));
    } catch {
      done(new Refusal('10001', 'Parameter error'));
    }
  });
  // Parses uploads: text fields become strings, files become `File` objects.
  api.addContentTypeParser(
    'multipart/form-data',
    { parseAs: 'buffer' },
    async ({ headers }: FastifyRequest, body: Buffer) => {
      const form = new Response(new Uint8Array(body), {
        headers: { 'content-type': `${headers['content-type']}` },
      });
      return Object.fromEntries(await form.formData());
    },
  );
  api.addHook('onRequest', async (request, reply) => {
    if (!exchange().blocksWebPages || isExternalService(request.url))
      return allowOrigins(request, reply);
  });
  api.addHook('onRequest', ({ headers }) => loadTraditionalChinese(headers));
  api.addHook('onRequest', (request, reply) => applyConditions(exchange(), request, reply));

  for (const route of routes) {
    api.route({
      method: route.method,
      url: route.path,
      handler: async (request, reply) => {
        const token = String(request.headers[TOKEN_HEADER] ?? '');
        exchange().accounts.setDevice(token, deviceIdOf(request.headers));
        const call: Call = {
          exchange: exchange(),
          account: exchange().accounts.findByToken(token),
          body: restoreRealIds(asRecord(request.body)),
          query: restoreRealIds(asRecord(request.query)) as Record<string, string>,
          params: restoreRealIds(asRecord(request.params)) as Record<string, string>,
          headers: request.headers,
        };
        if (route.signedIn && !call.account) throw refusals.signedOut();
        const { conditions, clock } = call.exchange;
        if (conditions.omitsEmptyValues) forceSmallerPages(call.body, call.query);
        if (conditions.slowGateway?.path === route.path) {
          clock.after(conditions.slowGateway.milliseconds, () => route.handle(call));
          return reply.code(504).send(envelope('504', 'Gateway Timeout', null));
        }
        const data = await respondOnce(route, call);
        if (conditions.pathWithoutResponse === route.path) {
          reply.hijack();
          return request.raw.socket.destroy();
        }
        if (data instanceof Redirect) return reply.redirect(data.url);
        if (data instanceof StreamedResponse) {
          return reply
            .type(data.type)
            .header('cache-control', 'no-store')
            .send(Readable.from(data.begin()));
        }
        if (!(data instanceof RawResponse)) {
          const brokenData = conditions.sendsBrokenRecords && breakRecords(route.path, data);
          const response = envelope('0', 'success', brokenData || (data ?? null));
          if (!conditions.omitsEmptyValues) return response;
          const sparseResponse = {
            ...response,
            // Invalid, but the app needs `message` only if there is no `msg`.
            message: 0,
            data: toSparseResponse(response.data, route.path),
          };
          return reply.type('application/json').send(stringifySparse(sparseResponse));
        }
        const cacheControl = data.isPrivate ? 'no-store' : 'max-age=86400';
        return reply.type(data.type).header('cache-control', cacheControl).send(data.body);
      },
    });
  }

  api.setErrorHandler((error, request, reply) => {
    if (error instanceof Refusal) {
      const message = inLanguage(request, error.text);
      return reply.code(200).send(envelope(error.code, message, error.data));
    }
    const status = (error as { statusCode?: number }).statusCode ?? 500;
    if (status >= 500) console.error(error);
    return reply.code(status).send(envelope(String(status), 'Request failed', null));
  });
  api.setNotFoundHandler((_request, reply) => {
    reply.code(404).send(envelope('404', 'Not found', null));
  });
  return api;
}
