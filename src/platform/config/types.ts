export type AppEnv = 'qa' | 'uat' | 'prod';

export const APP_ENVS: readonly AppEnv[] = ['qa', 'uat', 'prod'];

/** Where the build is distributed; the codes are those of the version check. */
export const AppChannel = {
  appStore: 0,
  testFlight: 1,
  googlePlay: 2,
  apk: 3,
  other: 9,
} as const;
export type AppChannel = (typeof AppChannel)[keyof typeof AppChannel];

export interface EnvironmentRecord {
  /** The API, K-line and stream hosts are "api.", "kline." and "ws." in front of it. */
  readonly apiDomain: string;
  readonly scheme: 'https' | 'http';
  /** Address of the remote list of alternative domains; empty when there is none. */
  readonly domainListUrl: string;
  /** The "compress=" value of the stream addresses: 0 JSON, 2 gzip JSON, 4 Protocol Buffers. */
  readonly compressLevel: number;
  readonly clientKey: string;
  /** Web site addresses are built from it, never from the API domain. */
  readonly homeDomain: string;
  /** Test environments on plain HTTP serve the streams on the "api." host. */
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
