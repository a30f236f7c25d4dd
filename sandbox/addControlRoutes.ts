import type { FastifyInstance } from 'fastify';
import { DAY, HOUR, MINUTE } from '@/lib/dates';
import type { Exchange } from './Exchange';
import { giveFunds } from './features/assets/accounts';
import { currentAuthenticatorCodes } from './features/auth';
import { chargeByMerchant } from './features/cards';
import { signInTestAccount } from './features/session';
import { isFromThisMachine } from './http/origins';
import { integerField, textField } from './http/readBody';
import { readForcedResponses } from './http/readForcedResponses';
import { envelope } from './http/route';
import { aboutScenarios, beginScenario } from './scenarios';

const PREFIX = '/sandbox';

type Request = Record<string, unknown>;

/** Returns whether a request controls the sandbox. Such requests work in every scenario. */
export const isControlRequest = (url: string) => url.startsWith(`${PREFIX}/`);

/**
 * Adds the routes that control the sandbox, for development and tests. Only pages from this machine
 * may use them, not other sites that are open in the same browser.
 */
export async function addControlRoutes(
  api: FastifyInstance,
  exchange: () => Exchange,
  reset: () => void,
) {
  await api.register(
    async (routes) => {
      routes.addHook('onRequest', async ({ headers }, reply) => {
        if (isFromThisMachine(headers)) return;
        return reply.code(403).send(envelope('403', 'Only for pages of this machine', null));
      });
      routes.get('/state', async () => envelope('0', 'success', stateOf(exchange())));
      // Formatted with line breaks, because people read this list.
      routes.get('/scenarios', async (_request, reply) =>
        reply.type('application/json').send(JSON.stringify(aboutScenarios(), null, 2)),
      );
      const addControl = (path: string, run: (exchange: Exchange, request: Request) => unknown) =>
        routes.post(path, async ({ body }) =>
          envelope('0', 'success', run(exchange(), { ...(body as object | null) })),
        );
      addControl('/reset', () => {
        reset();
        return stateOf(exchange());
      });
      addControl('/sign-in', signInTestAccount);
      addControl('/funds', giveFunds);
      addControl('/card-payment', chargeByMerchant);
      addControl('/clock', moveClock);
      addControl('/scenario', (currentExchange, request) => {
        const forcedResponses = readForcedResponses(request.responses);
        beginScenario(currentExchange, textField(request, 'name'), request);
        currentExchange.conditions.forcedResponses = forcedResponses;
        return stateOf(currentExchange);
      });
    },
    { prefix: PREFIX },
  );
}

/** Moves the clock on. All fields are optional: `{ "days": 1, "hours": 8, "minutes": 5 }`. */
function moveClock({ clock }: Exchange, request: Request) {
  const count = (name: string) => Math.max(0, integerField(request, name, 0));
  clock.advance(count('days') * DAY + count('hours') * HOUR + count('minutes') * MINUTE);
  return { now: clock.now() };
}

const stateOf = (exchange: Exchange) => {
  const { scenario, accounts, codes, streams, markets } = exchange;
  return {
    scenario,
    accounts: accounts.all().map(({ uid, email }) => ({ uid, email })),
    codes: codes.validCodes(),
    authenticators: currentAuthenticatorCodes(exchange),
    symbols: { spot: markets.count('spot'), futures: markets.count('futures') },
    streams: streams.state(),
  };
};
