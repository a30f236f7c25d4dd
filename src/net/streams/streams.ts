import { currentConfig, futuresStreamUrl, spotStreamUrl } from '@/platform/config';
import { StreamManager } from './StreamManager';

const getSpotUrl = () => spotStreamUrl(currentConfig().environment);
const getFuturesUrl = () => futuresStreamUrl(currentConfig().environment);

export const spotPublicStream = new StreamManager({ name: 'SpotPublicWs', getUrl: getSpotUrl });
export const futuresPublicStream = new StreamManager({
  name: 'FuturesPublicWs',
  getUrl: getFuturesUrl,
});

/** The private streams use the same URLs. The exchange distinguishes them by the token. */
export const spotPrivateStream = new StreamManager({
  name: 'SpotPrivateWs',
  getUrl: getSpotUrl,
  isPrivate: true,
});
export const futuresPrivateStream = new StreamManager({
  name: 'FuturePrivateWs',
  getUrl: getFuturesUrl,
  isPrivate: true,
});

const PRIVATE_STREAMS = [spotPrivateStream, futuresPrivateStream];

/**
 * Opens the private streams of the signed-in user. Returns the function that closes them, which the
 * session calls before the account changes. This also removes all listeners.
 */
export function openPrivateStreams(): () => void {
  for (const stream of PRIVATE_STREAMS) stream.open();
  return () => {
    for (const stream of PRIVATE_STREAMS) stream.close();
  };
}
