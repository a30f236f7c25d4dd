import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import {
  buildSettings,
  createAppConfig,
  currentConfig,
  environmentRecord,
  installConfig,
  lastDomainKey,
} from '@/platform/config';
import { kvStore, resetKvStore } from '@/platform/storage';
import { DomainManager } from './DomainManager';
import { exchangeState } from './exchangeState';
import type { SendPlainRequest } from './probeDomain';
import { restoreDomain } from './restoreDomain';

const settings = {
  ...buildSettings,
  env: 'prod',
  prodDomain: 'one.test',
  prodDomainList: 'https://lists.test/circuit.json',
};

/**
 * Responses of the hosts. With `isHidden`, pages can't read the response. Other hosts don't
 * respond.
 */
let hosts: Record<string, { status: number; delayMs?: number; isHidden?: boolean }>;
let list: unknown;
let requests: string[];
let signals: AbortSignal[];
let manager: DomainManager;

const sendPlain: SendPlainRequest = async (method, url, signal, mode) => {
  const { host } = new URL(url);
  requests.push(`${method} ${host}`);
  signals.push(signal);
  if (url === settings.prodDomainList) return Response.json(list);
  const { status, delayMs = 0, isHidden = false } = hosts[host] ?? { status: 0, delayMs: 60_000 };
  await new Promise((resolve) => setTimeout(resolve, delayMs));
  if (isHidden && mode === 'no-cors') return Response.error();
  if (!status || isHidden) throw new TypeError('no connection');
  return new Response(null, { status });
};

const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms);
const currentDomain = () => currentConfig().environment.apiDomain;
const countProbes = (host: string) =>
  requests.filter((request) => request === `HEAD ${host}`).length;

beforeEach(async () => {
  vi.useFakeTimers();
  await resetKvStore();
  installConfig(createAppConfig(settings));
  hosts = { 'api.one.test': { status: 200 }, 'api.two.test': { status: 200 } };
  list = { BASE_URL: [{ url: 'two.test' }, { url: 'three.test' }] };
  requests = [];
  signals = [];
  manager = new DomainManager([environmentRecord('prod', settings)], sendPlain);
});
afterEach(() => {
  manager.pause();
  vi.useRealTimers();
});

it('stays on a working domain, stores it, and checks it as often as the domain list says', async () => {
  list = { check_time: '20', BASE_URL: [{ url: 'two.test' }] };
  hosts['api.one.test'] = { status: 200, delayMs: 900 };
  manager.check();
  await wait(900);
  expect(currentDomain()).toBe('one.test');
  expect(kvStore().get(lastDomainKey('prod'))).toBe('one.test');
  await wait(19_999);
  expect(countProbes('api.one.test')).toBe(1);
  await wait(1);
  expect(countProbes('api.one.test')).toBe(2);
  expect(requests.filter((request) => request === 'GET lists.test')).toHaveLength(1);
});

it.each([
  ['returns a server error', { status: 503 }, 0],
  ['returns an unexpected status', { status: 204 }, 0],
  ['is much slower', { status: 200, delayMs: 6_000 }, 1_000],
  ['does not respond', { status: 0, delayMs: 60_000 }, 1_000],
])('switches to another domain when the current one %s', async (_, response, afterMs) => {
  hosts['api.one.test'] = response;
  manager.check();
  await wait(afterMs);
  expect(currentDomain()).toBe('two.test');
  expect(currentConfig().environment).toMatchObject({ scheme: 'https', homeDomain: 'one.test' });
  expect(kvStore().get(lastDomainKey('prod'))).toBe('two.test');
  expect(signals.every((signal) => signal.aborted)).toBe(true);
});

it('reports a short interruption when it switches to another domain', async () => {
  const states: string[] = [];
  const stop = exchangeState.subscribe((state) => states.push(`${state} ${currentDomain()}`));
  hosts['api.one.test'] = { status: 503 };
  manager.check();
  await wait(0);
  stop();
  expect(states).toEqual(['unreachable two.test', 'open two.test']);
});

it('tries again every five seconds while no domain works', async () => {
  hosts = { 'api.one.test': { status: 500 }, 'api.two.test': { status: 500 } };
  list = { BASE_URL: [{ url: 'two.test' }] };
  manager.check();
  await wait(0);
  expect(currentDomain()).toBe('one.test');
  hosts['api.two.test'] = { status: 200 };
  await wait(4_999);
  expect(currentDomain()).toBe('one.test');
  await wait(10);
  expect(currentDomain()).toBe('two.test');
});

it('does not switch to a domain whose streams fail too', async () => {
  manager.check();
  await wait(0);
  hosts['ws.one.test'] = { status: 502 };
  hosts['ws.two.test'] = { status: 502 };
  hosts['api.three.test'] = { status: 200 };
  // Pages can't read the responses of this host.
  hosts['ws.three.test'] = { status: 404, isHidden: true };
  manager.reportFailure('wss://ws.one.test/spot/ws?compress=2');
  await wait(10);
  expect(currentDomain()).toBe('three.test');
});

it('combines several failures into one check, and ignores other hosts', async () => {
  manager.check();
  await wait(5_000);
  const before = countProbes('api.one.test');
  const report = () => manager.reportFailure('https://api.one.test/spot/api/common/index');
  manager.reportFailure('https://elsewhere.test/');
  await wait(0);
  expect(countProbes('api.one.test')).toBe(before);
  for (let reports = 0; reports < 3; reports++) {
    report();
    await wait(300);
  }
  expect(countProbes('api.one.test')).toBe(before + 1);
  await wait(2_100);
  expect(countProbes('api.one.test')).toBe(before + 2);
  await wait(5_000);
  expect(countProbes('api.one.test')).toBe(before + 2);
});

it('pauses in the background, and checks immediately afterwards', async () => {
  manager.check();
  await wait(0);
  manager.pause();
  manager.reportFailure('https://api.one.test/');
  await wait(600_000);
  expect(countProbes('api.one.test')).toBe(1);
  manager.resume();
  await wait(0);
  expect(countProbes('api.one.test')).toBe(2);
});

it('distinguishes a closed exchange from an unreachable one, and detects when it is open again', async () => {
  list = {};
  hosts = { 'api.one.test': { status: 503 } };
  manager.check();
  await wait(0);
  expect(exchangeState.getState()).toBe('closed');
  for (const [status, state] of [
    [0, 'unreachable'],
    [200, 'open'],
  ] as const) {
    hosts = { 'api.one.test': { status } };
    await wait(5_100);
    expect(exchangeState.getState()).toBe(state);
  }
});

it.each([0, 502])(
  'reports the exchange as open while only its streams fail (status %s)',
  async (status) => {
    list = { BASE_URL: [{ url: 'two.test' }] };
    hosts['ws.one.test'] = { status };
    hosts['ws.two.test'] = { status };
    exchangeState.setState('unreachable');
    manager.reportFailure('wss://ws.one.test/spot/ws?compress=2');
    await wait(10);
    expect(exchangeState.getState()).toBe('open');
    expect(currentDomain()).toBe('one.test');
    hosts['ws.two.test'] = { status: 200 };
    await wait(5_100);
    expect(currentDomain()).toBe('two.test');
  },
);

it.each([
  ['two.test', 'two.test'],
  ['{"two', 'one.test'],
])('after storing the domain %s, starts with %s', (stored, used) => {
  kvStore().set(lastDomainKey('prod'), stored);
  restoreDomain();
  expect(currentConfig().environment).toMatchObject({ apiDomain: used, homeDomain: 'one.test' });
});
