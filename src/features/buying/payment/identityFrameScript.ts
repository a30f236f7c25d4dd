import source from './identityFrame.js?raw';

/**
 * Returns the script for pages on `providerHost` whose identity check is loaded from `checkHost`.
 */
export const identityFrameScript = (providerHost: string, checkHost: string): string =>
  `(${source.trim().replace(/;$/, '')})(${JSON.stringify(providerHost)}, ${JSON.stringify(checkHost)});`;
