import { afterAll, expect, test, vi } from 'vitest';
import { Decimal } from '@/lib/decimal';
import type { Account } from './accounts';
import { Exchange } from './Exchange';
import { features } from './features';
import type { Route, SignedInCall } from './http/route';
import { beginScenario } from './scenarios';

const exchange = new Exchange({ now: () => Date.UTC(2026, 4, 20, 12) });
afterAll(() => exchange.close());

function accountWith(uid: string): Account {
  const account = exchange.accounts.find(uid);
  if (!account) throw new Error(`There is no account with the UID ${uid}`);
  return account;
}
const owner = accountWith('10000001');
const stranger = accountWith('10000002');
const token = exchange.accounts.signIn(owner.uid);

const routes = features.flatMap(({ routes = [] }) => routes).filter(({ signedIn }) => signedIn);

/** Sends a request in which every field has the same value. */
async function send(route: Route, account: Account, value: unknown) {
  const fields = new Proxy({}, { get: () => value });
  const headers = { host: 'api.localhost', 'persistent-uuid': account.uid };
  const call = { exchange, account, body: fields, query: fields, params: fields, headers };
  await Promise.resolve(call as SignedInCall)
    .then(route.handle)
    .catch(() => {});
}

/**
 * Returns everything that the exchange stores about the owner, as "name: value", without data
 * shared by all users.
 */
function readStoredData(): string[] {
  const lines: string[] = [];
  const visited = new Set<unknown>([exchange, stranger, exchange.markets, exchange.ledger]);
  const addLines = (name: string, value: unknown) => {
    if (typeof value === 'function' || visited.has(value)) return;
    if (value === null || typeof value !== 'object' || value instanceof Decimal) {
      lines.push(`${name}: ${value}`);
      return;
    }
    visited.add(value);
    const entries = value instanceof Map || value instanceof Set ? value : Object.entries(value);
    for (const entry of entries) {
      if (Array.isArray(entry)) addLines(String(entry[0]), entry[1]);
      else addLines(name, entry);
    }
  };
  addLines('', owner);
  addLines('records', exchange.ledger.recordsOf(owner));
  return [...lines, `signed in: ${exchange.accounts.findByToken(token) === owner}`];
}

test("doesn't let users change data of another account by sending its IDs", async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const name of ['many questions', 'open orders']) beginScenario(exchange, name, {});
  // Some data is only created by the first request for it.
  for (const route of routes) await send(route, owner, undefined);
  const before = readStoredData();
  const ids = before.flatMap((line) => /id: (.{1,40})$/i.exec(line)?.[1] ?? []);
  expect(ids.length).toBeGreaterThan(100);

  // Thousands of requests are refused. Stack traces would slow the test down.
  Error.stackTraceLimit = 0;
  for (const route of routes) {
    for (const id of new Set(ids)) {
      for (const value of [id, Number(id), [id]]) await send(route, stranger, value);
    }
    expect(readStoredData(), route.path).toEqual(before);
  }
}, 120_000);
