/*
 * Draws an invitation poster from a design and the user's invitation data. The design is looked up
 * among the built-in drawings: a hit gives an SVG with brand and headline on top, a miss is
 * treated as the source of a picture that covers the poster. The strip with invitation code and QR
 * code is drawn over either kind.
 */
import type { Ref } from 'react';
import type { InvitationOverview } from '@/data/invitations';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { Picture } from '@/ui-kit/Picture/Picture';
import { QrCode } from '@/ui-kit/QrCode/QrCode';
import { posterBackgrounds } from '@/views/posters';

interface InvitePosterProps {
  /** URL of a picture, or key of a built-in drawing in `posterBackgrounds`. */
  readonly design: string;
  readonly overview: InvitationOverview;
  /**
   * Ends up on the outermost element, so its holder reaches the whole poster, background and QR
   * code included.
   */
  readonly ref: Ref<HTMLDivElement>;
}

/** Picture with invitation code and QR code, to send to friends. Dark in both themes. */
export function InvitePoster({ design, overview, ref }: InvitePosterProps) {
  const t = useText();
  // Undefined for a URL. This one lookup decides the glow colour, the backdrop and whether the
  // headline appears, so a mistyped key would be handed to `Picture` as if it were an address.
  const builtIn = posterBackgrounds[design];
  // At the default root font size the classes give 270 by 480 pixels, the same as the SVG's view
  // box, so one drawing unit equals one pixel.
  return (
    <div
      ref={ref}
      style={{
        background: `radial-gradient(circle at 75% 65%, ${builtIn?.glowColour ?? '#0e7d92'}, transparent 65%) #07090d`,
      }}
      className="relative h-120 w-67.5 overflow-clip rounded-lg text-white"
    >
      {builtIn ? (
        <svg
          aria-hidden="true"
          viewBox="0 0 270 480"
          fill="none"
          strokeLinecap="round"
          className="absolute inset-0 size-full"
        >
          {builtIn.drawing}
        </svg>
      ) : (
        <Picture source={design} fit="cover" className="absolute inset-0 size-full" />
      )}
      {builtIn && (
        <div className="relative p-5">
          <p className="flex items-center gap-1.5 font-bold text-14">
            <BrandMark size={20} />
            Tembix
          </p>
          <p className="mt-6 text-balance font-bold text-24">{t('mine_inviteShareBtn')}</p>
        </div>
      )}
      <div className="absolute inset-x-0 bottom-0 flex items-center gap-3 bg-black/55 p-4">
        <div className="min-w-0 flex-1">
          <p className="text-12 opacity-75">{t('mine_inviteCode')}</p>
          <p className="wrap-anywhere mt-1 font-bold text-20">{overview.inviteCode}</p>
        </div>
        <QrCode text={overview.inviteUrl} size={92} />
      </div>
    </div>
  );
}
