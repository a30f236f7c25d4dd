/*
 * Shows the deposit address of one coin on one network, with ways to copy and share it.
 * `AddressCard` queries the address and hands its text, and the memo if there is one, to
 * `CopyableValue`, while `AddressSkeleton` holds their place during loading. The minimum amount
 * comes from the `network` prop, so it is displayed without waiting for the address.
 */
import { useQuery } from '@tanstack/react-query';
import { Copy } from 'lucide-react';
import type { ReactNode } from 'react';
import { depositAddressQuery } from '@/data/deposits';
import { useCoin } from '@/data/markets';
import { type CoinNetwork, formatMinAmount, splitNetworkName } from '@/data/networks';
import { useText } from '@/texts';
import { Card } from '@/ui-kit/Card/Card';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconButton } from '@/ui-kit/IconButton/IconButton';
import { LabelledValue } from '@/ui-kit/LabelledValue/LabelledValue';
import { LoadState } from '@/ui-kit/LoadState/LoadState';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { Skeleton, SkeletonBlock } from '@/ui-kit/Skeleton/Skeleton';
import { AddressText } from '@/views/addressBook';
import { ShareButton } from '../share/ShareButton';
import { shareAddress } from '../share/shareAddress';

/**
 * Matches the `size-41` block in `AddressSkeleton`: with Tailwind's default spacing, 41 × 4 = 164
 * pixels. Change both together, or the card jumps when the code replaces the placeholder.
 */
const QR_CODE_SIZE = 164;

interface AddressCardProps {
  coin: string;
  network: CoinNetwork;
  /**
   * `ChainDeposit` derives this from the whole loaded list, not only from the open networks. With
   * three networks of which one is open it is false, and the hint about the only supported network
   * is left out.
   */
  isOnlyNetwork: boolean;
  /** Displayed above the share button. */
  children: ReactNode;
}

/**
 * Everything that the sender needs: the address as QR code and text, its memo, and the minimum
 * amount.
 */
export function AddressCard({ coin, network, isOnlyNetwork, children }: AddressCardProps) {
  const t = useText();
  const info = useCoin(coin);
  // `||` instead of `??`, so that an empty `showName` falls back to the coin just as missing info
  // does.
  const unit = info?.showName || coin;
  // Depends on both coin and network, so changing either one asks for another address. Inside
  // `LoadState` below, the destructured `address` is the plain text and hides this query result.
  const address = useQuery(depositAddressQuery(coin, network));
  // The memo decides two things: whether its own field appears, and whether the warning is the one
  // about the memo or the one saying that none is needed. The share button gets undefined instead
  // of a handler until the address has loaded, so there is never a handler without an address to
  // share.
  return (
    <>
      <Card className="flex flex-col items-center gap-4 p-4">
        <LoadState of={address} loading={<AddressSkeleton />} compact>
          {({ address, memo }) => (
            <>
              <QrCode text={address} size={QR_CODE_SIZE} picture={info?.icon} />
              <CopyableValue
                label={t('assets_depositAddress')}
                value={address}
                copyLabel={t('assets_copyAddress')}
              />
              {memo && (
                <CopyableValue
                  label={t('assets_dwAddressTagItemTitle')}
                  value={memo}
                  copyLabel={t('assets_copyMemo')}
                />
              )}
              <p className="w-full text-12 text-warning">
                {memo
                  ? t('assets_rechargeAddressTagAlert')
                  : t('assets_depositNeedsNoMemo', {
                      coin: unit,
                      network: splitNetworkName(network).name,
                    })}
              </p>
            </>
          )}
        </LoadState>
      </Card>
      <Card className="px-4 py-3">
        <LabelledValue
          label={t('assets_depositMinAmount')}
          value={`${formatMinAmount(network, 'deposit') || '--'} ${unit}`}
        />
        {isOnlyNetwork && (
          <p className="pt-2 text-12 text-secondary">
            {t('assets_depositOnlySupport', { network: splitNetworkName(network).name })}
          </p>
        )}
      </Card>
      {children}
      <ShareButton
        onClick={address.data && (() => shareAddress({ coin, network, address: address.data }))}
      />
    </>
  );
}

interface CopyableValueProps {
  label: string;
  value: string;
  copyLabel: string;
}

/**
 * Copies exactly `value`, however `AddressText` displays it. `min-w-0` lets the text column become
 * narrower than a long address, so that the button keeps its place in the row.
 */
function CopyableValue({ label, value, copyLabel }: CopyableValueProps) {
  return (
    <div className="flex w-full items-center gap-3">
      <div className="min-w-0 flex-1 text-left rtl:text-right">
        <div className="text-12 text-secondary">{label}</div>
        <AddressText text={value} />
      </div>
      <IconButton icon={Copy} label={copyLabel} filled onClick={() => copyAndConfirm(value)} />
    </div>
  );
}

/**
 * `ChainDeposit` uses this too while the networks load, so the placeholder stays the same when the
 * address query follows.
 */
export const AddressSkeleton = () => (
  <Skeleton className="flex w-full flex-col items-center gap-4">
    <SkeletonBlock className="size-41 rounded-lg" />
    <SkeletonBlock className="h-10 w-full rounded-lg" />
    <SkeletonBlock className="h-8 w-3/4 rounded-lg" />
  </Skeleton>
);
