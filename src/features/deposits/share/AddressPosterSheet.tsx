/*
 * Wraps the address poster in a sheet from which it can be saved or shared, and closes the sheet
 * when the network closes. `text` serves both as the link and as the content for sharing
 * elsewhere.
 */
import { useEffect, useEffectEvent } from 'react';
import { shareText } from '@/platform/shareText';
import { useText } from '@/texts';
import { showToast } from '@/ui-kit/Toast/showToast';
import { PosterSheet } from '@/views/posters';
import { useTargetNetwork } from '../address/useTargetNetwork';
import { AddressPoster } from './AddressPoster';
import type { SharedAddress } from './SharedAddress';

interface AddressPosterSheetProps extends SharedAddress {
  text: string;
  onDone: () => void;
}

/** Calls `onClosed` when the network closes, because its address must no longer be shared. */
function useOnNetworkClosed({ coin, network: { name } }: SharedAddress, onClosed: () => void) {
  // Having no selected network at all counts as closed too, because `undefined` differs from any
  // name.
  const isClosed = useTargetNetwork({ coin, network: name }).selectedNetwork?.name !== name;
  // Lets the effect call the latest `onClosed` without depending on it, so only a change of
  // `isClosed` runs the effect again.
  const close = useEffectEvent(onClosed);
  useEffect(() => {
    if (isClosed) close();
  }, [isClosed]);
}

export function AddressPosterSheet({ text, onDone, ...shared }: AddressPosterSheetProps) {
  const t = useText();
  useOnNetworkClosed(shared, onDone);
  const shareElsewhere = async () => {
    if (!(await shareText(text))) showToast(t('assets_shareFailed'), 'warning');
  };
  return (
    <PosterSheet
      fileName={`${shared.coin}-address.png`}
      link={text}
      onShare={shareElsewhere}
      onDone={onDone}
    >
      {(ref) => <AddressPoster {...shared} ref={ref} />}
    </PosterSheet>
  );
}
