import { createStore } from 'zustand/vanilla';
import { log } from '../log';
import { apiBaseUrl } from './serviceUrls';
import type { AppConfig } from './types';

const store = createStore<{ config: AppConfig | null }>(() => ({ config: null }));

/**
 * Returns the current configuration. Call it each time instead of storing the result: a domain
 * switch replaces the configuration.
 */
export function currentConfig(): AppConfig {
  const { config } = store.getState();
  if (!config) throw new Error('AppConfig 必须在 main 函数中覆盖');
  return config;
}

/** Called once, at start-up. */
export function installConfig(config: AppConfig) {
  store.setState({ config });
}

/** Replaces the configuration while the app runs. Only for the domain failover. */
export function replaceConfig(config: AppConfig) {
  store.setState({ config });
  log.debug(`AppConfig updated: ${apiBaseUrl(config.environment)}`);
}

export const onConfigChange = (listener: () => void) => store.subscribe(listener);
