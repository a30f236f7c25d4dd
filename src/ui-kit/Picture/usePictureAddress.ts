import { useState, useSyncExternalStore } from 'react';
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
