export type AppEnv = 'qa' | 'uat' | 'prod';

export const APP_ENVS: readonly AppEnv[] = ['qa', 'uat', 'prod'];

/** Where the build is distributed. The numbers are those of the exchange's version check. */
export const AppChannel = {
  appStore: 0,
  testFlight: 1,
  googlePlay: 2,
  apk: 3,
  other: 9,
} as const;
export type AppChannel = (typeof AppChannel)[keyof typeof AppChannel];

export interface EnvironmentRecord {
  /** Common domain of the hosts for the API (`api.`), candles (`kline.`) and streams (`ws.`). */
  readonly apiDomain: string;
  readonly scheme: 'https' | 'http';
  /** URL of the remote list of alternative domains; empty if there is none. */
  readonly domainListUrl: string;
  /**
   * Value of `compress=` in the stream URLs: 0 for JSON, 2 for gzipped JSON, 4 for Protocol
   * Buffers.
   */
  readonly compressLevel: number;
  readonly clientKey: string;
  /** Domain of the exchange's website. Unlike `apiDomain`, it never changes while the app runs. */
  readonly homeDomain: string;
  /** Whether the `api.` host also serves the streams, as in test environments on plain HTTP. */
  readonly streamOnApiHost: boolean;
}

export interface AttributionOptions {
  readonly developerKey: string;
  readonly debug: boolean;
  readonly manualStart: boolean;
}

export interface AppConfig {
  readonly env: AppEnv;
  readonly environment: EnvironmentRecord;
  readonly channel: AppChannel;
  readonly attribution: AttributionOptions;
  readonly pushKey: string;
}
