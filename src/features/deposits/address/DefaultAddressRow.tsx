/*
 * Shows whether the displayed address is the user's default and lets the user change that. The
 * checkbox has no state of its own: `isDefault` is computed from `useDefaultAddress`, and `change`
 * stores a new default only after the request was confirmed. The link leaves the default alone and
 * asks the parent to display it instead.
 */
import { useCoinLabel } from '@/data/assets/display';
import {
  DEFAULT_ADDRESS_KEY,
  setDefaultAddressAction,
  storeDefaultAddress,
  useDefaultAddress,
} from '@/data/deposits';
import type { CoinNetwork } from '@/data/networks';
import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { EndArrow } from '@/ui-kit/Icon';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { sendAndShowOutcome } from '@/views/sending';
import type { DepositTarget } from './useTargetNetwork';

interface DefaultAddressRowProps {
  coin: string;
  network: CoinNetwork;
  onTargetChange: (target: DepositTarget) => void;
}

/**
 * Checkbox that makes the displayed address the user's default for deposits. If another address is
 * the default, also shows a link to it.
 */
export function DefaultAddressRow({ coin, network, onTargetChange }: DefaultAddressRowProps) {
  const t = useText();
  // Disables the checkbox while a change is being sent, so that this row can't start a second one
  // before the first is settled.
  const isBusy = useIsSending(DEFAULT_ADDRESS_KEY);
  const defaultAddress = useDefaultAddress();
  const defaultCoin = useCoinLabel(defaultAddress.coinName);
  // `symbol` is the name of the network.
  const hasDefault = defaultAddress.symbol !== '';
  // Coin and network must both match. If the default is coin A on network X, then A on Y and B on
  // X are both unchecked and show the link.
  const isDefault =
    hasDefault && defaultAddress.coinName === coin && defaultAddress.symbol === network.name;

  const change = async (checked: boolean) => {
    const { name, mainChainName } = network;
    // Null means that there is no default any more; the request and the store both get this same
    // value.
    const newDefault = checked ? { symbol: name ?? '', chainName: mainChainName ?? '' } : null;
    // After a refusal nothing is stored, so the previous default remains.
    const outcome = await sendAndShowOutcome(setDefaultAddressAction(coin, newDefault));
    if (outcome?.kind === 'placed')
      storeDefaultAddress(newDefault && { ...newDefault, coinName: coin });
  };

  return (
    <Card className="flex flex-wrap items-center justify-between gap-x-4 px-4 py-1">
      <CheckRow checked={isDefault} onChange={change} disabled={isBusy}>
        {t('assets_depositDefaultAddress')}
      </CheckRow>
      {hasDefault && !isDefault && (
        <PressableSurface
          onClick={() =>
            onTargetChange({ coin: defaultAddress.coinName, network: defaultAddress.symbol })
          }
          className="touch-target ms-auto flex items-center gap-1 rounded font-medium text-12"
        >
          <bdi>{`${defaultCoin} ${defaultAddress.chainName}`}</bdi>
          <EndArrow size={14} className="text-tertiary" />
        </PressableSurface>
      )}
    </Card>
  );
}
