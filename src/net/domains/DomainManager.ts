import { withinTime } from '@/lib/withinTime';
import {
  apiBaseUrl,
  currentConfig,
  type EnvironmentRecord,
  replaceConfig,
  routeCacheKey,
  withDomain,
} from '@/platform/config';
import { log } from '@/platform/log';
import { kvStore } from '@/platform/storage';
import { exchangeState } from './exchangeState';
import {
  type Ask,
  askByFetch,
  PartError,
  probeRoute,
  type Service,
  ServiceError,
  serviceAt,
} from './probeRoute';
import { readDomainList } from './readDomainList';

const RETRY_SECONDS = 5;
const LIST_PATIENCE_MS = 5_000;
const HEAD_START_MS = 1_000;
const REPORT_PAUSE_MS = 3_000;

type Timer = ReturnType<typeof setTimeout> | undefined;

const nameOf = (error: unknown) => (error instanceof Error ? error.name : typeof error);
const current = () => currentConfig().environment;

/**
 * No domain has all that is asked of it: they can't be reached, or one of them says why. Where the one in
 * use, which comes first, lacks but a part, the exchange is there all the same.
 */
function noteFailure({ errors }: AggregateError): null {
  const isClosed = errors.some((error) => error instanceof ServiceError);
  const trouble = isClosed ? 'closed' : 'unreachable';
  exchangeState.setState(errors[0] instanceof PartError ? 'open' : trouble, true);
  return null;
}

/** Keeps the app on a domain that works. In the background it does nothing. */
export class DomainManager {
  private readonly knownRoutes = new Map<string, EnvironmentRecord>();
  /** What has failed on the current domain; another one must serve it before it is taken. */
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
    private readonly ask: Ask = askByFetch,
  ) {
    for (const route of routes) this.knownRoutes.set(route.apiDomain, route);
  }

  /** Reads the list of domains and moves to one that works; with `knownFirst` the list is the last resort. */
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

  /** Nothing came back from this address. Reports in quick succession make one check. */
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

  /** A list that can't be had or read counts as empty: the known routes are tried all the same. */
  private async learnRoutes() {
    const { domainListUrl } = current();
    if (!domainListUrl) return;
    const request = new AbortController();
    try {
      const answer = this.ask('GET', domainListUrl, request.signal);
      const body = answer.then((response) => (response.status === 200 ? response.json() : {}));
      const { checkTime, domains } = readDomainList(await withinTime(body, LIST_PATIENCE_MS));
      this.checkSeconds = checkTime ?? this.checkSeconds;
      for (const domain of domains) this.knownRoutes.set(domain, withDomain(current(), domain));
    } catch (error) {
      log.debug(`domain12:route config unavailable (${nameOf(error)})`);
    } finally {
      request.abort();
    }
  }

  /** Asks all known domains at once and moves to the first that answers. */
  private async findRoute(): Promise<boolean> {
    const retested = new Set(this.failedServices);
    const requests = new AbortController();
    const route = await this.firstToAnswer(retested, requests.signal).catch(noteFailure);
    requests.abort();
    if (!route || this.paused) return false;

    for (const service of retested) this.failedServices.delete(service);
    if (route.apiDomain !== current().apiDomain) {
      this.switchTo(route);
      // What the last domain failed to answer is asked for again, as after a time without any.
      exchangeState.setState('unreachable', true);
      // Views miss a change that is taken back at once.
      await null;
    }
    exchangeState.setState('open', true);
    if (!this.isRouteSaved) this.saveRoute(route);
    return true;
  }

  /**
   * The domain in use has a start: of two that work, each would win now and then, and every switch
   * interrupts the streams.
   */
  private firstToAnswer(retested: ReadonlySet<Service>, signal: AbortSignal) {
    const probe = (route: EnvironmentRecord) => probeRoute(this.ask, route, retested, signal);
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

  /** The streams and all later requests follow the configuration. */
  private switchTo(route: EnvironmentRecord) {
    replaceConfig({ ...currentConfig(), environment: route });
    this.isRouteSaved = false;
    log.debug(`domain12:active route ${apiBaseUrl(route)}`);
  }

  private saveRoute({ apiDomain }: EnvironmentRecord) {
    this.isRouteSaved = kvStore().set(routeCacheKey(currentConfig().env), apiDomain);
    if (!this.isRouteSaved) throw new Error('Route cache write failed');
  }

  private stopTimers() {
    clearTimeout(this.checkTimer);
    clearTimeout(this.reportTimer);
    this.reportTimer = undefined;
  }
}
