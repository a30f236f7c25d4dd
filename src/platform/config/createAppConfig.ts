import { type BuildSettings, buildSettings } from './buildSettings.ts';
import {
  APP_ENVS,
  AppChannel,
  type AppConfig,
  type AppEnv,
  type EnvironmentRecord,
} from './types.ts';

const STREAM_COMPRESSION = 2;

const CHANNELS: Record<string, AppChannel> = {
  app_store: AppChannel.appStore,
  test_flight: AppChannel.testFlight,
  google_play: AppChannel.googlePlay,
  android_apk: AppChannel.apk,
};

const normalise = (text: string) => text.trim().toLowerCase();

function envOf(text: string): AppEnv {
  return APP_ENVS.find((env) => env === normalise(text)) ?? 'prod';
}

function channelOf(text: string): AppChannel {
  return CHANNELS[normalise(text)] ?? AppChannel.other;
}

/** Builds without a configured domain use the host that served the page. */
const servingHost = () => globalThis.location?.host ?? '';

export function environmentRecord(
  env: AppEnv,
  settings: BuildSettings = buildSettings,
): EnvironmentRecord {
  const domain = {
    prod: settings.prodDomain,
    uat: settings.uatDomain,
    qa: settings.qaDomain,
  }[env];
  const apiDomain = domain || servingHost();
  return {
    apiDomain,
    homeDomain: apiDomain,
    scheme: env === 'qa' ? 'http' : 'https',
    domainListUrl: { prod: settings.prodDomainList, uat: settings.uatDomainList, qa: '' }[env],
    compressLevel: STREAM_COMPRESSION,
    clientKey: settings.clientKey,
    streamOnApiHost: env === 'qa',
  };
}

/** Replaces only the API domain: URLs of the website still use the home domain. */
export const withDomain = (record: EnvironmentRecord, apiDomain: string): EnvironmentRecord => ({
  ...record,
  apiDomain,
});

export function createAppConfig(settings: BuildSettings = buildSettings): AppConfig {
  const env = envOf(settings.env);
  return {
    env,
    environment: environmentRecord(env, settings),
    channel: channelOf(settings.channel),
    attribution: { developerKey: settings.attributionKey, debug: false, manualStart: true },
    pushKey: env === 'prod' ? settings.pushKeyProduction : settings.pushKeyTest,
  };
}

/** Storage key of the last API domain that worked, one for each environment. */
export const lastDomainKey = (env: AppEnv) => `tembix/route/domain/${env}`;
