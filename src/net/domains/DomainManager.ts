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
  serviceOfUrl,
} from './probeDomain';
import { readDomainList } from './readDomainList';

const RETRY_SECONDS = 5;
const LIST_TIMEOUT_MS = 5_000;
const HEAD_START_MS = 1_000;
const MIN_REPORT_INTERVAL_MS = 3_000;

type Timer = ReturnType<typeof setTimeout> | undefined;

const nameOf = (error: unknown) => (error instanceof Error ? error.name : typeof error);
const currentEnvironment = () => currentConfig().environment;

/**
 * Called when no domain works completely. The exchange is closed if any domain responds with an
 * error, otherwise unreachable. It still counts as open if the current domain, whose error comes
 * first, only fails to provide candles or streams.
 */
function handleNoWorkingDomain({ errors }: AggregateError): null {
  const isClosed = errors.some((error) => error instanceof BadStatusError);
  const failure = isClosed ? 'closed' : 'unreachable';
  exchangeState.setState(errors[0] instanceof MissingServiceError ? 'open' : failure);
  return null;
}

/**
 * Finds a domain that works and switches the app to it. Does nothing while the app is in the
 * background.
 */
export class DomainManager {
  private readonly knownDomains = new Map<string, EnvironmentRecord>();
  /**
   * Services that have failed on the current domain. Another domain must provide them before the
   * app switches to it.
   */
  private readonly failedServices = new Set<Service>();
  private checkSeconds = 60;
  private paused = false;
  private isDomainSaved = false;
  private pendingCheck: Promise<void> | null = null;
  private lastReportAt = 0;
  private checkTimer: Timer;
  private reportTimer: Timer;

  constructor(
    environments: readonly EnvironmentRecord[],
    private readonly sendPlain: SendPlainRequest = sendPlainRequest,
  ) {
    for (const environment of environments)
      this.knownDomains.set(environment.apiDomain, environment);
  }

  /**
   * Finds a domain that works and switches to it. Loads the list of domains first; with
   * `knownFirst`, only if no known domain works.
   */
  check({ knownFirst = false } = {}): Promise<void> {
    if (this.paused) return Promise.resolve();
    this.pendingCheck ??= this.findDomainAndReschedule(knownFirst).finally(() => {
      this.pendingCheck = null;
    });
    return this.pendingCheck;
  }

  pause() {
    this.paused = true;
    this.stopTimers();
  }

  resume() {
    this.paused = false;
    this.lastReportAt = 0;
    return this.check({ knownFirst: true });
  }

  /**
   * Called when a request to this URL got no response. Combines several reports within a short time
   * into one check.
   */
  async reportFailure(url: string): Promise<void> {
    const service = serviceOfUrl(currentEnvironment(), url);
    if (!service || this.paused) return;
    // A check that is already running doesn't test services that fail only now.
    const isNewFailure = !this.failedServices.has(service);
    this.failedServices.add(service);
    if (this.pendingCheck) {
      await this.pendingCheck;
      return isNewFailure ? this.check({ knownFirst: true }) : undefined;
    }
    const waitMs = this.lastReportAt + MIN_REPORT_INTERVAL_MS - Date.now();
    if (waitMs <= 0) {
      this.lastReportAt = Date.now();
      return this.check({ knownFirst: true });
    }
    this.reportTimer ??= setTimeout(() => {
      this.reportTimer = undefined;
      this.check({ knownFirst: true });
    }, waitMs);
  }

  private async findDomainAndReschedule(knownFirst: boolean) {
    clearTimeout(this.checkTimer);
    let works = false;
    try {
      works = knownFirst && (await this.switchToWorkingDomain());
      if (!works) {
        await this.loadDomainList();
        works = await this.switchToWorkingDomain();
      }
    } catch (error) {
      log.debug(`domain12:route recovery failed (${nameOf(error)})`);
    }
    if (this.paused) return;
    const seconds = works ? this.checkSeconds : RETRY_SECONDS;
    this.checkTimer = setTimeout(() => this.check({ knownFirst: true }), seconds * 1000);
  }

  /** If the list can't be loaded or read, the known domains are still checked. */
  private async loadDomainList() {
    const { domainListUrl } = currentEnvironment();
    if (!domainListUrl) return;
    const request = new AbortController();
    try {
      const sending = this.sendPlain('GET', domainListUrl, request.signal);
      const body = sending.then((response) => (response.status === 200 ? response.json() : {}));
      const { checkTime, domains } = readDomainList(await withTimeout(body, LIST_TIMEOUT_MS));
      this.checkSeconds = checkTime ?? this.checkSeconds;
      for (const domain of domains)
        this.knownDomains.set(domain, withDomain(currentEnvironment(), domain));
    } catch (error) {
      log.debug(`domain12:route config unavailable (${nameOf(error)})`);
    } finally {
      request.abort();
    }
  }

  /** Checks all known domains in parallel, and switches to the first that works. */
  private async switchToWorkingDomain(): Promise<boolean> {
    const testedServices = new Set(this.failedServices);
    const requests = new AbortController();
    const environment = await this.findFirstWorking(testedServices, requests.signal).catch(
      handleNoWorkingDomain,
    );
    requests.abort();
    if (!environment || this.paused) return false;

    for (const service of testedServices) this.failedServices.delete(service);
    if (environment.apiDomain !== currentEnvironment().apiDomain) {
      this.switchTo(environment);
      // Report a short interruption, so that requests that failed on the previous domain are sent
      // again.
      exchangeState.setState('unreachable');
      // Components don't notice a change that is reverted in the same tick.
      await null;
    }
    exchangeState.setState('open');
    if (!this.isDomainSaved) this.saveDomain(environment);
    return true;
  }

  /**
   * The current domain gets a head start. Otherwise the app would switch back and forth between two
   * working domains, and every switch interrupts the streams.
   */
  private findFirstWorking(testedServices: ReadonlySet<Service>, signal: AbortSignal) {
    const probe = (environment: EnvironmentRecord) =>
      probeDomain(this.sendPlain, environment, testedServices, signal);
    const currentProbe = probe(currentEnvironment());
    const headStart = new Promise((resolve) => {
      setTimeout(resolve, HEAD_START_MS);
      currentProbe.catch(resolve);
    });
    const others = [...this.knownDomains.values()].filter(
      (environment) => environment.apiDomain !== currentEnvironment().apiDomain,
    );
    return Promise.any([
      currentProbe,
      ...others.map((environment) => probe(environment).finally(() => headStart)),
    ]);
  }

  /** Streams and later requests take the domain from the configuration. */
  private switchTo(environment: EnvironmentRecord) {
    replaceConfig({ ...currentConfig(), environment });
    this.isDomainSaved = false;
    log.debug(`domain12:active route ${apiBaseUrl(environment)}`);
  }

  private saveDomain({ apiDomain }: EnvironmentRecord) {
    this.isDomainSaved = kvStore().set(lastDomainKey(currentConfig().env), apiDomain);
    if (!this.isDomainSaved) throw new Error('The working domain could not be stored');
  }

  private stopTimers() {
    clearTimeout(this.checkTimer);
    clearTimeout(this.reportTimer);
    this.reportTimer = undefined;
  }
}
