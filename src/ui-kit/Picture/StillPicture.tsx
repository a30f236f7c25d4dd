import { type ReactNode, useState } from 'react';
import { forgetPicture, type PictureStore } from '@/platform/images/keptPictures';
import type { PictureView } from './PictureView';
import { usePictureAddress } from './usePictureAddress';

const FITS = { contain: 'object-contain', cover: 'object-cover' };

/** They are there at once when they are shown again, as in a row that scrolls back into view. */
const drawnBefore = new Set<string>();

interface StillPictureProps extends PictureView {
  store: PictureStore;
  loading: ReactNode;
}

export function StillPicture({ source, fit, store, loading, onFail }: StillPictureProps) {
  const address = usePictureAddress(source, store);
  /** From then on there is always a picture: the last one stays until the next has come. */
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
            void forgetPicture(source, store);
            onFail();
          }}
          className={`relative size-full ${FITS[fit]} ${isDrawn ? '' : 'opacity-0'}`}
        />
      )}
    </>
  );
}
