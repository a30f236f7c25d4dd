import { type ReactNode, useState } from 'react';
import { deleteCachedPicture, type PictureStore } from '@/platform/images/pictureCache';
import type { PictureViewProps } from './PictureViewProps';
import { usePictureUrl } from './usePictureUrl';

const FITS = { contain: 'object-contain', cover: 'object-cover' };

/**
 * Addresses of pictures that were displayed before. They appear without a loading indicator, as
 * when their row scrolls back into view.
 */
const displayedUrls = new Set<string>();

interface StillPictureProps extends PictureViewProps {
  store: PictureStore;
  loading: ReactNode;
}

export function StillPicture({ source, fit, store, loading, onFail }: StillPictureProps) {
  const address = usePictureUrl(source, store);
  /**
   * Whether a picture has been displayed. From then on, the last one stays visible until the next
   * one has loaded.
   */
  const [hasLoaded, setLoaded] = useState(() => !!address && displayedUrls.has(address));
  return (
    <>
      {!hasLoaded && loading}
      {address && (
        <img
          src={address}
          alt=""
          decoding={hasLoaded ? 'sync' : 'async'}
          draggable={false}
          onLoad={() => {
            displayedUrls.add(address);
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
