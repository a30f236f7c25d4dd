import source from './identityFrame.js?raw';

/** The script, told whose pages it is for and who checks identities there. */
export const identityFrameScript = (providerHost: string, checkHost: string): string =>
  `(${source.trim().replace(/;$/, '')})(${JSON.stringify(providerHost)}, ${JSON.stringify(checkHost)});`;
