import { Dialog } from '@base-ui/react/dialog';
import { type CSSProperties, useLayoutEffect } from 'react';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { useOverlayPlace } from '@/ui-kit/overlays/OverlayPlaceContext';
import { type OverlayControl, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { useModal } from '@/ui-kit/overlays/useModal';
import './avatarView.css';

interface Face {
  readonly source: string | null;
  readonly name: string;
}

/**
 * The user's picture as large as the screen is wide: it glides there from its `place`, and a tap
 * anywhere puts it back.
 */
export const showAvatar = (face: Face, place: HTMLElement) =>
  openOverlay<void>((control) => <AvatarView {...face} place={place} {...control} />);

/** Of a picture in the middle of the screen. */
function startIn(place: HTMLElement, size: number): CSSProperties {
  const { x, y, width, height } = place.getBoundingClientRect();
  return {
    '--start-x': `${x + width / 2 - innerWidth / 2}px`,
    '--start-y': `${y + height / 2 - innerHeight / 2}px`,
    '--start-scale': width / size,
  } as CSSProperties;
}

type AvatarViewProps = Face & { readonly place: HTMLElement } & OverlayControl<void>;

function AvatarView({ source, name, place, close, ...modal }: AvatarViewProps) {
  const t = useText();
  const size = Math.min(innerWidth, innerHeight) - 40;
  useLayoutEffect(() => {
    place.style.opacity = '0';
    return () => {
      place.style.opacity = '';
    };
  }, [place]);
  return (
    <Dialog.Root {...useModal(modal)}>
      <Dialog.Portal container={useOverlayPlace()}>
        <Dialog.Backdrop className="avatar-backdrop" forceRender />
        <Dialog.Popup
          aria-label={t('mine_avatar')}
          style={startIn(place, size)}
          className="avatar-view"
        >
          <Dialog.Close
            aria-label={t('kit_close')}
            onClick={modal.onClose}
            className="absolute inset-0"
          />
          <span className="avatar-view-picture">
            <Avatar source={source} name={name} size={size} />
          </span>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
