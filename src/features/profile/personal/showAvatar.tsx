import { Dialog } from '@base-ui/react/dialog';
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

/** The user's picture as large as the screen is wide; a tap anywhere puts it back. */
export const showAvatar = (face: Face) =>
  openOverlay<void>((control) => <AvatarView {...face} {...control} />);

function AvatarView({ source, name, close, ...modal }: Face & OverlayControl<void>) {
  const t = useText();
  return (
    <Dialog.Root {...useModal(modal)}>
      <Dialog.Portal container={useOverlayPlace()}>
        <Dialog.Backdrop className="avatar-backdrop" forceRender />
        <Dialog.Popup aria-label={t('mine_avatar')} className="avatar-view">
          <Dialog.Close
            aria-label={t('kit_close')}
            onClick={modal.onClose}
            className="absolute inset-0"
          />
          <span className="avatar-view-picture">
            <Avatar source={source} name={name} size={Math.min(innerWidth, innerHeight) - 40} />
          </span>
        </Dialog.Popup>
      </Dialog.Portal>
    </Dialog.Root>
  );
}
