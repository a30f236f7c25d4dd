import { createStore } from 'zustand/vanilla';
import { log } from '../log';
import { apiBaseUrl } from './serviceUrls';
import type { AppConfig } from './types';

const store = createStore<{ config: AppConfig | null }>(() => ({ config: null }));

/** The configuration in force. Read it at the moment of use: a domain switch replaces it. */
export function currentConfig(): AppConfig {
  const { config } = store.getState();
  if (!config) throw new Error('AppConfig 必须在 main 函数中覆盖');
  return config;
}

/** Called once, at start-up. */
export function installConfig(config: AppConfig) {
  store.setState({ config });
}

/** Only the domain failover replaces the configuration while the app runs. */
export function replaceConfig(config: AppConfig) {
  store.setState({ config });
  log.debug(`AppConfig updated: ${apiBaseUrl(config.environment)}`);
}

export const onConfigChange = (listener: () => void) => store.subscribe(listener);
