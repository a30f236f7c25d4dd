/*
 * Opens a sheet that presents a new red packet and offers three ways to pass it on: copying the
 * passphrase, copying the link, or saving an image. The visible envelope and the poster are two
 * renderings of the same packet. The poster is mounted for as long as the view is, because `save`
 * works on its element through `posterRef`. The view isn't given the sheet's `close`, so it has no
 * result to report.
 */
import { Copy, Download, Link } from 'lucide-react';
import { useCoin } from '@/data/markets';
import { formatDecimal } from '@/lib/numbers';
import { useText } from '@/texts';
import { CoinIcon } from '@/ui-kit/CoinIcon/CoinIcon';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { IconCaptionButton } from '@/ui-kit/IconCaptionButton/IconCaptionButton';
import { openSheet } from '@/ui-kit/Sheet/openSheet';
import { usePosterActions } from '@/views/posters';
import { PacketEnvelope } from '../envelope/PacketEnvelope';
import { greetingText, kindText } from '../packetTexts';
import type { CreatedPacket } from '../RedPacket';
import { PacketPoster } from './PacketPoster';
import { packetLinkOf } from './packetLinkOf';

/**
 * Shows the new packet until the user closes the sheet. They need its passphrase: without it,
 * nobody can claim the packet.
 */
export const showCreatedPacket = (packet: CreatedPacket) =>
  openSheet<void>({ content: () => <CreatedPacketView packet={packet} /> });

/**
 * A component of its own, because it calls hooks, which the plain function above can't do. The
 * packet is captured when the sheet opens; only the coin data and texts around it can change
 * afterwards.
 */
function CreatedPacketView({ packet }: { readonly packet: CreatedPacket }) {
  const t = useText();
  // `amount` can be null, which is displayed as "--". An amount of zero is a known value and gets
  // formatted.
  const { passphrase, coinSymbol, amount, count } = packet;
  const info = useCoin(coinSymbol);
  // With `||` instead of `??`, an empty display name falls back to the symbol too, just as missing
  // coin data does. The title and the amount use this name, but the icon is still given
  // `coinSymbol`.
  const unit = info?.showName || coinSymbol;
  // `posterRef` has to be passed to the `PacketPoster` below, or there is no element to save. The
  // file name is the same for every packet. `onDone` does nothing, so the sheet isn't closed from
  // here after saving, and the user can still copy the passphrase or the link.
  const { posterRef, save } = usePosterActions({ fileName: 'red-packet.png', onDone: () => {} });
  return (
    <>
      <PacketEnvelope className="flex flex-col items-center px-5 pt-5 pb-5 text-center">
        <header className="packet-flap">
          <CoinIcon coin={coinSymbol} source={info?.icon} size={48} />
          <h2 className="mt-3 font-bold text-18">
            {t('home_redpackCreateSuccessTitle', { coin: unit })}
          </h2>
          <p className="wrap-anywhere mt-2 text-balance font-semibold text-14 text-(--packet-gold)">
            <bdi>{greetingText(packet)}</bdi>
          </p>
        </header>
        <div className="packet-slip mt-9 w-full px-3 py-5">
          <p className="text-12 opacity-75">{t('home_redpackCreatePassphraseLabel')}</p>
          <p className="wrap-anywhere mt-2 select-text font-bold text-24">{passphrase}</p>
          <div className="mx-4 my-4 border-current border-t border-dashed opacity-25" />
          <p className="text-12 opacity-75">{t('home_redpackIssueAmount')}</p>
          <p className="mt-1.5 font-bold text-18 tabular-nums">
            <bdi>
              {amount === null ? '--' : formatDecimal(amount, undefined, { trimZeros: true })}
            </bdi>{' '}
            {unit}
          </p>
          <p className="mt-2 text-12 opacity-75">
            {t('home_redpackCreateSuccessTypeCount', { type: kindText(packet), count })}
          </p>
        </div>
        <p className="mt-4 text-balance text-12 opacity-85">
          {t('home_redpackCreateSuccessShareTip')}
        </p>
      </PacketEnvelope>
      <PacketPoster ref={posterRef} packet={packet} />
      <div className="mt-3 grid grid-cols-3">
        <IconCaptionButton
          icon={Copy}
          caption={t('home_redpackCopyPassphrase')}
          onClick={() => void copyAndConfirm(passphrase)}
        />
        <IconCaptionButton
          icon={Link}
          caption={t('home_redpackCopyLink')}
          onClick={() => void copyAndConfirm(packetLinkOf(passphrase))}
        />
        <IconCaptionButton
          icon={Download}
          caption={t('home_redpackDownloadImage')}
          onClick={() => void save()}
        />
      </div>
    </>
  );
}
