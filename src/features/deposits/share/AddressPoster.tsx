/*
 * Draws the card that is shared as an image of a deposit address. `splitNetworkName` and `useCoin`
 * supply the labels, and the caller's `ref` gives access to the finished element. The QR code
 * contains only the address, so a memo is printed below it as text; without that line, the sender
 * wouldn't learn that one is needed.
 */
import type { Ref } from 'react';
import { useCoin } from '@/data/markets';
import { splitNetworkName } from '@/data/networks';
import { RichText, useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { QrCode, QrFrame } from '@/ui-kit/QrCode/QrCode';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { AddressText } from '@/views/addressBook';
import type { SharedAddress } from './SharedAddress';

interface AddressPosterProps extends SharedAddress {
  /**
   * Must stay on the outermost element, so that the whole card is within reach of the caller.
   */
  ref: Ref<HTMLDivElement>;
}

/** Image with everything that the sender needs: coin, network, address and memo. */
export function AddressPoster({ coin, network, address, ref }: AddressPosterProps) {
  const t = useText();
  // May have no value; the coin is then shown under its plain `coin` text.
  const info = useCoin(coin);
  const { name, standard } = splitNetworkName(network);
  // Takes the part before the first hyphen, or the whole text if there is none, so 'AB-CD' would
  // become 'AB'. The network's name is used if `standard` is empty.
  const [shortName] = (standard || name).split('-');
  return (
    <div
      ref={ref}
      className="mx-auto flex w-full max-w-88 flex-col items-center gap-3 rounded-xl bg-surface p-5 text-center"
    >
      <ShrinkText className="font-medium text-16">
        <span className="inline-flex items-center gap-x-1.5">
          <RichText
            of="assets_sendVia"
            values={{
              coin: (
                <span className="flex items-center gap-1.5">
                  <CoinIcon coin={coin} source={info?.icon} size={18} />
                  <b>{info?.showName || coin}</b>
                </span>
              ),
              network: (
                <span className="flex items-center gap-1.5">
                  {network.icon && <CoinIcon coin={name} source={network.icon} size={18} />}
                  <b>{shortName}</b>
                </span>
              ),
            }}
          />
        </span>
      </ShrinkText>
      <QrFrame>
        <QrCode text={address.address} size={168} picture={network.icon} />
      </QrFrame>
      <AddressText text={address.address} />
      {address.memo && (
        <p className="text-14">
          <span className="text-secondary">{t('assets_dwAddressTagItemTitle')}: </span>
          <b>
            <bdi>{address.memo}</bdi>
          </b>
        </p>
      )}
      <p className="flex items-center gap-1.5 pt-1 font-bold text-14">
        <BrandMark size={18} />
        Tembix
      </p>
    </div>
  );
}
