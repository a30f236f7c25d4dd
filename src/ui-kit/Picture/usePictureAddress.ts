import { onlineManager } from '@tanstack/react-query';
import { useEffect, useState, useSyncExternalStore } from 'react';
import { type PictureStore, pictureAddress, watchPicture } from '@/platform/images/keptPictures';

const isOfTheWeb = (source: string) => source.startsWith('http');

/** The address to show a picture by. While the next one is on its way, that of the last. */
export function usePictureAddress(source: string, store: PictureStore): string | undefined {
  const found = useSyncExternalStore(
    (onFound) => (isOfTheWeb(source) ? watchPicture(source, store, onFound) : () => {}),
    () => (isOfTheWeb(source) ? pictureAddress(source) : source),
  );
  const [last, setLast] = useState(found);
  if (found && found !== last) setLast(found);
  return found ?? last;
}

/** Inline pictures may hold line breaks; what ships with the app lies at its root. */
export function addressOf(source: string): string {
  if (/^data:image[^,]*;base64,/.test(source)) return source.replace(/\s/g, '');
  return /^(?:https?:|data:|blob:|\/)/.test(source) ? source : `/${source}`;
}

/**
 * The first source that hasn't failed, and how to tell that it has. A new network is a new chance,
 * and so is an exchange that is back.
 */
export function useFirstThatWorks(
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
  const source = sources.find((one) => one && !failed.includes(one));
  return [source, () => source && setFailed([...failed, source])];
}
