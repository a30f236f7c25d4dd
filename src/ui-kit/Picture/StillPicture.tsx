import { type ReactNode, useState } from 'react';
import { deleteCachedPicture, type PictureStore } from '@/platform/images/pictureCache';
import type { PictureViewProps } from './PictureViewProps';
import { usePictureUrl } from './usePictureUrl';

const FITS = { contain: 'object-contain', cover: 'object-cover' };

/**
 * Addresses of pictures that were displayed before. They appear without a loading indicator, as
 * when their row scrolls back into view.
 */
const drawnBefore = new Set<string>();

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
  const [isDrawn, setDrawn] = useState(() => !!address && drawnBefore.has(address));
  return (
    <>
      {!isDrawn && loading}
      {address && (
        <img
          src={address}
          alt=""
          decoding={isDrawn ? 'sync' : 'async'}
          draggable={false}
          onLoad={() => {
            drawnBefore.add(address);
            setDrawn(true);
          }}
          onError={() => {
            void deleteCachedPicture(source, store);
            onFail();
          }}
          className={`relative size-full ${FITS[fit]} ${isDrawn ? '' : 'opacity-0'}`}
        />
      )}
    </>
  );
}
