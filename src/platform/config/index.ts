export * from './appVersion';
export * from './buildConfig';
export { buildSettings } from './buildSettings';
export * from './currentConfig';
export * from './serviceUrls';
export * from './types';
