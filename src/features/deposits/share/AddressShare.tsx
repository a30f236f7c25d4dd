/*
 * Shows the address poster above three actions: copy the text, save the image, or share the text
 * elsewhere. `usePosterActions` connects the poster with the save button: its `poster` ref is
 * attached to the card, and `save` is the button's handler.
 */
import { Copy, Download, Share2 } from 'lucide-react';
import { useEffect, useEffectEvent } from 'react';
import { shareText } from '@/platform/shareText';
import { useText } from '@/texts';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { showToast } from '@/ui-kit/Toast/showToast';
import { usePosterActions } from '@/views/posters';
import { useTargetNetwork } from '../address/useTargetNetwork';
import { AddressPoster } from './AddressPoster';
import type { SharedAddress } from './shareAddress';

interface AddressShareProps extends SharedAddress {
  text: string;
  onDone: () => void;
}

/** An address whose network has closed isn't shared any longer. */
function useCloseWith({ coin, network: { name } }: SharedAddress, onClosed: () => void) {
  const isClosed = useTargetNetwork({ coin, network: name }).chosen?.name !== name;
  // Gives the effect the latest `onClosed` without making it a dependency. Otherwise, a parent
  // that passes a new function with each render would make the effect run each time.
  const close = useEffectEvent(onClosed);
  useEffect(() => {
    if (isClosed) close();
  }, [isClosed]);
}

export function AddressShare({ text, onDone, ...shared }: AddressShareProps) {
  const t = useText();
  useCloseWith(shared, onDone);
  const fileName = `${shared.coin}-address.png`;
  // `onDone` is handed over here and isn't called by the copy or share handlers below.
  const { poster, save } = usePosterActions({ fileName, onDone });
  const shareElsewhere = async () => {
    // A false result from `shareText` leads to a warning, and the view stays open so that the user
    // can choose another action.
    if (!(await shareText(text))) showToast(t('assets_shareFailed'), 'warning');
  };
  return (
    <div className="flex flex-col gap-3 pb-2">
      <AddressPoster {...shared} ref={poster} />
      <div className="grid grid-cols-3">
        <IconCaptionButton
          icon={Copy}
          caption={t('assets_copyLink')}
          onClick={() => copyAndConfirm(text)}
        />
        <IconCaptionButton icon={Download} caption={t('assets_saveImage')} onClick={save} />
        <IconCaptionButton
          icon={Share2}
          caption={t('assets_shareOther')}
          onClick={shareElsewhere}
        />
      </div>
    </div>
  );
}
