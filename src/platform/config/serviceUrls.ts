import type { EnvironmentRecord } from './types';

export const apiBaseUrl = (record: EnvironmentRecord) =>
  `${record.scheme}://api.${record.apiDomain}/`;

export const klineBaseUrl = (record: EnvironmentRecord) =>
  `${record.scheme}://kline.${record.apiDomain}/`;

function streamUrl(record: EnvironmentRecord, market: 'spot' | 'futures') {
  const scheme = record.scheme === 'https' ? 'wss' : 'ws';
  const host = record.streamOnApiHost ? 'api' : 'ws';
  return `${scheme}://${host}.${record.apiDomain}/${market}/ws?compress=${record.compressLevel}`;
}

export const spotStreamUrl = (record: EnvironmentRecord) => streamUrl(record, 'spot');
export const futuresStreamUrl = (record: EnvironmentRecord) => streamUrl(record, 'futures');

/**
 * Returns the URL of another provider's service. Builds for a test exchange have relative URLs: its
 * API host stands in for these services.
 */
export const thirdPartyUrl = (url: string, record: EnvironmentRecord) =>
  new URL(url, apiBaseUrl(record));
