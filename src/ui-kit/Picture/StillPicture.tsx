import { type ReactNode, useState } from 'react';
import { forgetPicture, type PictureStore } from '@/platform/images/keptPictures';
import type { PictureView } from './PictureView';
import { usePictureAddress } from './usePictureAddress';

const FITS = { contain: 'object-contain', cover: 'object-cover' };

interface StillPictureProps extends PictureView {
  store: PictureStore;
  loading: ReactNode;
}

export function StillPicture({ source, fit, store, loading, onFail }: StillPictureProps) {
  const address = usePictureAddress(source, store);
  /** From then on there is always a picture: the last one stays until the next has come. */
  const [isDrawn, setDrawn] = useState(false);
  return (
    <>
      {!isDrawn && loading}
      {address && (
        <img
          src={address}
          alt=""
          decoding="async"
          draggable={false}
          onLoad={() => setDrawn(true)}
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
