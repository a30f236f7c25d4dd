import type { InvitationOverview } from '@/data/invitations';
import { currentSession } from '@/session';
import { l10nTranslate } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { QrCode } from '@/ui-kit/QrCode/QrCode';

/** Shows the QR code, for a friend who scans it from the user's phone. */
export const showInviteQrCode = ({ inviteCode, inviteUrl }: InvitationOverview) =>
  confirm({
    title: l10nTranslate('mine_inviteShareBtn'),
    content: (
      <div className="flex flex-col items-center gap-3 py-2">
        <QrCode text={currentSession().user?.inviteUrl || inviteUrl} size={196} />
        <p className="text-12">{l10nTranslate('mine_inviteCode')}</p>
        <p className="wrap-anywhere font-bold text-24 text-accent">{inviteCode || '--'}</p>
      </div>
    ),
    buttonLayout: 'none',
    showClose: true,
  });
