import { withTimeout } from '@/lib/withTimeout';
import {
  apiBaseUrl,
  currentConfig,
  type EnvironmentRecord,
  lastDomainKey,
  replaceConfig,
  withDomain,
} from '@/platform/config';
import { log } from '@/platform/log';
import { kvStore } from '@/platform/storage';
import { exchangeState } from './exchangeState';
import {
  BadStatusError,
  MissingServiceError,
  probeDomain,
  type SendPlainRequest,
  type Service,
  sendPlainRequest,
  serviceAt,
} from './probeDomain';
import { readDomainList } from './readDomainList';

const RETRY_SECONDS = 5;
const LIST_PATIENCE_MS = 5_000;
const HEAD_START_MS = 1_000;
const REPORT_PAUSE_MS = 3_000;

type Timer = ReturnType<typeof setTimeout> | undefined;

const nameOf = (error: unknown) => (error instanceof Error ? error.name : typeof error);
const current = () => currentConfig().environment;

/**
 * No domain works completely. The exchange is closed if any domain responds with an error,
 * otherwise unreachable. It still counts as open if the current domain, whose error comes first,
 * only fails to provide candles or streams.
 */
function noteFailure({ errors }: AggregateError): null {
  const isClosed = errors.some((error) => error instanceof BadStatusError);
  const trouble = isClosed ? 'closed' : 'unreachable';
  exchangeState.setState(errors[0] instanceof MissingServiceError ? 'open' : trouble, true);
  return null;
}

/**
 * Finds a domain that works and switches the app to it. Does nothing while the app is in the
 * background.
 */
export class DomainManager {
  private readonly knownRoutes = new Map<string, EnvironmentRecord>();
  /**
   * Services that have failed on the current domain. Another domain must provide them before the
   * app switches to it.
   */
  private readonly failedServices = new Set<Service>();
  private checkSeconds = 60;
  private paused = false;
  private isRouteSaved = false;
  private checkUnderWay: Promise<void> | null = null;
  private lastReport = 0;
  private checkTimer: Timer;
  private reportTimer: Timer;

  constructor(
    routes: readonly EnvironmentRecord[],
    private readonly ask: SendPlainRequest = sendPlainRequest,
  ) {
    for (const route of routes) this.knownRoutes.set(route.apiDomain, route);
  }

  /**
   * Finds a domain that works and switches to it. Loads the list of domains first; with
   * `knownFirst`, only if no known domain works.
   */
  check(knownFirst = false): Promise<void> {
    if (this.paused) return Promise.resolve();
    this.checkUnderWay ??= this.recoverRoutes(knownFirst).finally(() => {
      this.checkUnderWay = null;
    });
    return this.checkUnderWay;
  }

  pause() {
    this.paused = true;
    this.stopTimers();
  }

  resume() {
    this.paused = false;
    this.lastReport = 0;
    return this.check(true);
  }

  /**
   * Called when a request to this address got no response. Combines several reports within a short
   * time into one check.
   */
  async reportFailure(address: string): Promise<void> {
    const service = serviceAt(current(), address);
    if (!service || this.paused) return;
    const isNews = !this.failedServices.has(service);
    this.failedServices.add(service);
    if (this.checkUnderWay) {
      await this.checkUnderWay;
      return isNews ? this.check(true) : undefined;
    }
    const wait = this.lastReport + REPORT_PAUSE_MS - Date.now();
    if (wait <= 0) {
      this.lastReport = Date.now();
      return this.check(true);
    }
    this.reportTimer ??= setTimeout(() => {
      this.reportTimer = undefined;
      this.check(true);
    }, wait);
  }

  private async recoverRoutes(knownFirst: boolean) {
    clearTimeout(this.checkTimer);
    let works = false;
    try {
      works = knownFirst && (await this.findRoute());
      if (!works) {
        await this.learnRoutes();
        works = await this.findRoute();
      }
    } catch (error) {
      log.debug(`domain12:route recovery failed (${nameOf(error)})`);
    }
    if (this.paused) return;
    const seconds = works ? this.checkSeconds : RETRY_SECONDS;
    this.checkTimer = setTimeout(() => this.check(true), seconds * 1000);
  }

  /** If the list can't be loaded or read, the known domains are still checked. */
  private async learnRoutes() {
    const { domainListUrl } = current();
    if (!domainListUrl) return;
    const request = new AbortController();
    try {
      const answer = this.ask('GET', domainListUrl, request.signal);
      const body = answer.then((response) => (response.status === 200 ? response.json() : {}));
      const { checkTime, domains } = readDomainList(await withTimeout(body, LIST_PATIENCE_MS));
      this.checkSeconds = checkTime ?? this.checkSeconds;
      for (const domain of domains) this.knownRoutes.set(domain, withDomain(current(), domain));
    } catch (error) {
      log.debug(`domain12:route config unavailable (${nameOf(error)})`);
    } finally {
      request.abort();
    }
  }

  /** Checks all known domains in parallel, and switches to the first that works. */
  private async findRoute(): Promise<boolean> {
    const retested = new Set(this.failedServices);
    const requests = new AbortController();
    const route = await this.firstToAnswer(retested, requests.signal).catch(noteFailure);
    requests.abort();
    if (!route || this.paused) return false;

    for (const service of retested) this.failedServices.delete(service);
    if (route.apiDomain !== current().apiDomain) {
      this.switchTo(route);
      // Report a short interruption, so that requests that failed on the previous domain are sent
      // again.
      exchangeState.setState('unreachable', true);
      // Components don't notice a change that is reverted in the same tick.
      await null;
    }
    exchangeState.setState('open', true);
    if (!this.isRouteSaved) this.saveRoute(route);
    return true;
  }

  /**
   * The current domain gets a head start. Otherwise the app would switch back and forth between two
   * working domains, and every switch interrupts the streams.
   */
  private firstToAnswer(retested: ReadonlySet<Service>, signal: AbortSignal) {
    const probe = (route: EnvironmentRecord) => probeDomain(this.ask, route, retested, signal);
    const inUse = probe(current());
    const start = new Promise((resolve) => {
      setTimeout(resolve, HEAD_START_MS);
      inUse.catch(resolve);
    });
    const others = [...this.knownRoutes.values()].filter(
      (route) => route.apiDomain !== current().apiDomain,
    );
    return Promise.any([inUse, ...others.map((route) => probe(route).finally(() => start))]);
  }

  /** Streams and later requests take the domain from the configuration. */
  private switchTo(route: EnvironmentRecord) {
    replaceConfig({ ...currentConfig(), environment: route });
    this.isRouteSaved = false;
    log.debug(`domain12:active route ${apiBaseUrl(route)}`);
  }

  private saveRoute({ apiDomain }: EnvironmentRecord) {
    this.isRouteSaved = kvStore().set(lastDomainKey(currentConfig().env), apiDomain);
    if (!this.isRouteSaved) throw new Error('Route cache write failed');
  }

  private stopTimers() {
    clearTimeout(this.checkTimer);
    clearTimeout(this.reportTimer);
    this.reportTimer = undefined;
  }
}
