export * from './appVersion';
export { buildSettings } from './buildSettings';
export * from './createAppConfig';
export * from './currentConfig';
export * from './serviceUrls';
export * from './types';
