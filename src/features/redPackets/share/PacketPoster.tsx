/*
 * Lays out a red packet as a poster: brand mark, title and greeting on the flap, the passphrase on
 * the slip, then a QR code and the written link. The caller's ref ends up on the envelope, not on
 * the wrapper that moves it out of view, so its holder gets the picture without the offset. The
 * component keeps no state of its own.
 */
import type { Ref } from 'react';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { PacketEnvelope } from '../envelope/PacketEnvelope';
import { greetingText } from '../packetTexts';
import type { CreatedPacket } from '../RedPacket';
import { packetLinkOf } from './packetLinkOf';

interface PacketPosterProps {
  /**
   * A packet whose coin, amount or count isn't at hand can be drawn too, as these two fields are
   * enough.
   */
  readonly packet: Pick<CreatedPacket, 'passphrase' | 'greeting'>;
  /** The element that is saved as an image. */
  readonly ref: Ref<HTMLDivElement>;
}

/**
 * Image for sharing a packet. Rendered outside the visible area, as the user sees only the saved
 * file.
 */
export function PacketPoster({ packet, ref }: PacketPosterProps) {
  const t = useText();
  // Feeds both the QR code and the line printed below it, so that they can't differ. The
  // passphrase is percent-encoded here: "a b" becomes `code=a%20b`, while the slip shows it
  // unchanged.
  const link = packetLinkOf(packet.passphrase);
  return (
    <div aria-hidden="true" className="pointer-events-none fixed top-0 -left-[200vw]">
      <PacketEnvelope
        ref={ref}
        className="flex w-90 flex-col items-center px-8 pt-7 pb-7 text-center"
      >
        <div className="packet-flap">
          <span className="grid size-16 place-items-center rounded-full bg-black">
            <BrandMark size={36} />
          </span>
          <p className="mt-4 font-bold text-20">{t('home_redpackShareImageTitle')}</p>
          <p className="wrap-anywhere mt-3 flex min-h-12 items-center text-balance font-bold text-18 text-(--packet-gold)">
            <bdi>{greetingText(packet)}</bdi>
          </p>
        </div>
        <div className="packet-slip mt-10 w-full px-3 py-5">
          <p className="text-12 opacity-75">{t('home_redpackCreatePassphraseLabel')}</p>
          <p className="wrap-anywhere mt-2 font-bold text-24">{packet.passphrase}</p>
        </div>
        <div className="mt-7 rounded-lg bg-white p-1.5">
          <QrCode text={link} size={116} />
        </div>
        <p className="mt-4 font-bold text-14">{t('home_redpackShareImageScanTip')}</p>
        <p className="mt-2 text-12 opacity-85">{t('home_redpackShareImageLinkTip')}</p>
        <p className="wrap-anywhere mt-1 text-11 opacity-85">{link}</p>
      </PacketEnvelope>
    </div>
  );
}
