import type { FastifyInstance } from 'fastify';
import type { Exchange } from './Exchange';
import { shownAuthenticatorCodes } from './features/auth';
import { giveFunds } from './features/balances';
import { signInTestAccount } from './features/session';
import { fromThisMachine } from './http/origins';
import { textField } from './http/readBody';
import { readForcedAnswers } from './http/readForcedAnswers';
import { envelope } from './http/route';
import { beginScenario, scenarioNames } from './scenarios';
import { moveClock } from './scenarios/conditions';

const PREFIX = '/sandbox';

/** The exchange can be steered whatever its present conditions are. */
export const isControl = (url: string) => url.startsWith(`${PREFIX}/`);

/**
 * Steers the sandbox itself, for development and tests. A web page from elsewhere that is open in
 * the same browser must not be able to.
 */
export async function control(api: FastifyInstance, exchange: () => Exchange, reset: () => void) {
  await api.register(
    async (routes) => {
      routes.addHook('onRequest', async ({ headers }, reply) => {
        if (fromThisMachine(headers)) return;
        return reply.code(403).send(envelope('403', 'Only for pages of this machine', null));
      });
      routes.get('/state', async () => envelope('0', 'success', stateOf(exchange())));
      routes.post('/reset', async () => {
        reset();
        return envelope('0', 'success', stateOf(exchange()));
      });
      routes.post('/sign-in', async ({ body }) =>
        envelope('0', 'success', signInTestAccount(exchange(), { ...(body as object | null) })),
      );
      routes.post('/funds', async ({ body }) =>
        envelope('0', 'success', giveFunds(exchange(), { ...(body as object | null) })),
      );
      routes.post('/clock', async ({ body }) => {
        moveClock(exchange(), { ...(body as object | null) });
        return envelope('0', 'success', { now: exchange().now() });
      });
      routes.post('/scenario', async ({ body }) => {
        const request: Record<string, unknown> = { ...(body as object | null) };
        const answers = readForcedAnswers(request.answers);
        beginScenario(exchange(), textField(request, 'name'), request);
        exchange().conditions.forced = answers;
        return envelope('0', 'success', stateOf(exchange()));
      });
    },
    { prefix: PREFIX },
  );
}

const stateOf = (exchange: Exchange) => {
  const { scenario, accounts, codes, streams, markets } = exchange;
  return {
    scenario,
    scenarios: scenarioNames(),
    accounts: accounts.all().map(({ uid, email }) => ({ uid, email })),
    codes: codes.open(),
    authenticators: shownAuthenticatorCodes(exchange),
    symbols: { spot: markets.count('spot'), futures: markets.count('futures') },
    streams: streams.state(),
  };
};
