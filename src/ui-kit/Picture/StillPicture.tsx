import { type ReactNode, useState } from 'react';
import { deleteCachedPicture, type PictureStore } from '@/platform/images/pictureCache';
import type { PictureViewProps } from './PictureViewProps';
import { usePictureUrl } from './usePictureUrl';

const FITS = { contain: 'object-contain', cover: 'object-cover' };

/**
 * URLs of pictures that were displayed before. They appear without a loading indicator, for example
 * when their row scrolls back into view.
 */
const displayedUrls = new Set<string>();

interface StillPictureProps extends PictureViewProps {
  store: PictureStore;
  loading: ReactNode;
}

export function StillPicture({ source, fit, store, loading, onFail }: StillPictureProps) {
  const url = usePictureUrl(source, store);
  /**
   * Whether a picture has been displayed. From then on, the last one stays visible until the next
   * one has loaded.
   */
  const [hasLoaded, setLoaded] = useState(() => !!url && displayedUrls.has(url));
  return (
    <>
      {!hasLoaded && loading}
      {url && (
        <img
          src={url}
          alt=""
          decoding={hasLoaded ? 'sync' : 'async'}
          draggable={false}
          onLoad={() => {
            displayedUrls.add(url);
            setLoaded(true);
          }}
          onError={() => {
            void deleteCachedPicture(source, store);
            onFail();
          }}
          className={`relative size-full ${FITS[fit]} ${hasLoaded ? '' : 'opacity-0'}`}
        />
      )}
    </>
  );
}
