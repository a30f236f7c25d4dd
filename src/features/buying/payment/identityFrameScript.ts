import source from './identityFrame.js?raw';

/**
 * Returns a script for the provider's page that fits the iframe of its identity check to the
 * screen. It only runs on `providerHost`, and only changes an iframe from `checkHost`.
 */
export const identityFrameScript = (providerHost: string, checkHost: string): string =>
  `(${source.trim().replace(/;$/, '')})(${JSON.stringify(providerHost)}, ${JSON.stringify(checkHost)});`;
