import type { UserInfo } from '@/session';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { QrCode } from '@/ui-kit/QrCode/QrCode';

export interface Invitation {
  readonly code: string;
  readonly link: string;
}

interface PosterFooterProps {
  readonly user: UserInfo | null;
  readonly invitation: Invitation | null;
  /** Size of the QR code with the invitation link, in pixels. */
  readonly qrCodeSize?: number;
}

/** Bottom of a poster: the sender's name and avatar, and their invitation. */
export function PosterFooter({ user, invitation, qrCodeSize = 72 }: PosterFooterProps) {
  const t = useText();
  // Don't fall back to the email address or phone number: anyone may see the image.
  const name = user?.nickName || user?.nickname;
  return (
    <div className="absolute inset-x-0 bottom-0 flex items-end gap-2 bg-black/50 p-3">
      <div className="min-w-0 flex-1 space-y-2">
        {invitation && (
          <p className="font-medium text-12">
            {t('market_inviteCode')} {invitation.code}
          </p>
        )}
        {user && (
          <p className="flex items-center gap-2 font-bold text-14">
            <Avatar source={user.avatarUrl} name={name} size={24} />
            <span className="truncate">{name}</span>
          </p>
        )}
      </div>
      {invitation?.link && <QrCode text={invitation.link} size={qrCodeSize} />}
    </div>
  );
}
