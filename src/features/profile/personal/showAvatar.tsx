import { Dialog } from '@base-ui/react/dialog';
import { type CSSProperties, useLayoutEffect } from 'react';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { useOverlayContainer } from '@/ui-kit/overlays/OverlayContainerContext';
import { type OverlayControl, openOverlay } from '@/ui-kit/overlays/openOverlay';
import { useModal } from '@/ui-kit/overlays/useModal';
import './avatarView.css';

interface AvatarSource {
  readonly source: string | null;
  readonly name: string;
}

/**
 * Shows the avatar almost as wide as the screen. It grows out of `thumbnail`, the small picture
 * that was tapped, and shrinks back into it on the next tap.
 */
export const showAvatar = (avatar: AvatarSource, thumbnail: HTMLElement) =>
  openOverlay<void>((control) => <AvatarView {...avatar} thumbnail={thumbnail} {...control} />);

/** Returns the position and scale at which the large picture covers `thumbnail`. */
function startStyle(thumbnail: HTMLElement, size: number): CSSProperties {
  const { x, y, width, height } = thumbnail.getBoundingClientRect();
  return {
    '--start-x': `${x + width / 2 - innerWidth / 2}px`,
    '--start-y': `${y + height / 2 - innerHeight / 2}px`,
    '--start-scale': width / size,
  } as CSSProperties;
}

type AvatarViewProps = AvatarSource & { readonly thumbnail: HTMLElement } & OverlayControl<void>;

function AvatarView({ source, name, thumbnail, close, ...control }: AvatarViewProps) {
  const t = useText();
  const size = Math.min(innerWidth, innerHeight) - 40;
  useLayoutEffect(() => {
    thumbnail.style.opacity = '0';
    return () => {
      thumbnail.style.opacity = '';
    };
  }, [thumbnail]);
  return (
    <Dialog.Root {...useModal(control)}>
      <Dialog.Portal container={useOverlayContainer()}>
        <Dialog.Backdrop className="avatar-backdrop" forceRender />
        <Dialog.Popup
          aria-label={t('mine_avatar')}
          style={startStyle(thumbnail, size)}
          className="avatar-view"
        >
          <Dialog.Close
            aria-label={t('kit_close')}
            onClick={control.onClose}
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
