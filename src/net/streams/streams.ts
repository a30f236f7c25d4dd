import { currentConfig, futuresStreamUrl, spotStreamUrl } from '@/platform/config';
import { StreamManager } from './StreamManager';

const spotAddress = () => spotStreamUrl(currentConfig().environment);
const futuresAddress = () => futuresStreamUrl(currentConfig().environment);

export const spotPublicStream = new StreamManager({ name: 'SpotPublicWs', address: spotAddress });
export const futuresPublicStream = new StreamManager({
  name: 'FuturesPublicWs',
  address: futuresAddress,
});

/** The private streams use the same addresses. The exchange distinguishes them by the token. */
export const spotPrivateStream = new StreamManager({
  name: 'SpotPrivateWs',
  address: spotAddress,
  isPrivate: true,
});
export const futuresPrivateStream = new StreamManager({
  name: 'FuturePrivateWs',
  address: futuresAddress,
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
