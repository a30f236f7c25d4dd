import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { cachedPictureUrl, loadPicture, type PictureStore } from '@/platform/images/pictureCache';

const isWebUrl = (source: string) => source.startsWith('http');

/**
 * Returns the URL from which the picture can be displayed. While the picture is loading, returns
 * the URL of the previous picture.
 */
export function usePictureUrl(source: string, store: PictureStore): string | undefined {
  const url = useSyncExternalStore(
    (onLoad) => (isWebUrl(source) ? loadPicture(source, store, onLoad) : () => {}),
    () => (isWebUrl(source) ? cachedPictureUrl(source) : source),
  );
  const [lastUrl, setLastUrl] = useState(url);
  if (url && url !== lastUrl) setLastUrl(url);
  return url ?? lastUrl;
}

/** Removes line breaks from inline pictures, and adds the leading slash to files of the app. */
export function toPictureUrl(source: string): string {
  if (/^data:image[^,]*;base64,/.test(source)) return source.replace(/\s/g, '');
  return /^(?:https?:|data:|blob:|\/)/.test(source) ? source : `/${source}`;
}

/**
 * Returns the first source that hasn't failed, and the function that reports a failure. Failed
 * sources are tried again when the network or the exchange is back.
 */
export function useWorkingSource(
  sources: readonly (string | undefined)[],
): [source: string | undefined, onFail: () => void] {
  const [failed, setFailed] = useState<readonly string[]>([]);
  useEffect(() => {
    if (failed.length === 0) return;
    const retry = () => setFailed([]);
    const stopWatching = onlineManager.subscribe((isOnline) => isOnline && retry());
    window.addEventListener('online', retry);
    return () => {
      stopWatching();
      window.removeEventListener('online', retry);
    };
  }, [failed]);
  const source = sources.find((candidate) => candidate && !failed.includes(candidate));
  return [source, () => source && setFailed([...failed, source])];
}
