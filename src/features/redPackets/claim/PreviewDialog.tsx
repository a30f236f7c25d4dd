import { useIsSending } from '@/data/sending';
import { useText } from '@/texts';
import type { ModalProps } from '@/ui-kit/overlays/useModal';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { PacketDialog } from '../envelope/PacketDialog';
import { greetingText } from '../packetTexts';
import type { PacketPreview } from '../queries';
import { claimActionKey } from './sendClaim';

interface PreviewDialogProps extends ModalProps {
  readonly passphrase: string;
  readonly preview: PacketPreview;
  readonly onClaim: () => void;
}

/** Shows who has sent the packet, and a button to claim a share. */
export function PreviewDialog({ passphrase, preview, onClaim, ...control }: PreviewDialogProps) {
  const t = useText();
  const isBusy = useIsSending(claimActionKey(passphrase));
  const claimText = t('home_redpackPreviewClaim');
  return (
    <PacketDialog
      {...control}
      title={t('home_redpackPreviewTitle')}
      heading={greetingText(preview)}
      label={t('home_redpackPreviewCreator')}
      value={preview.creatorName || '--'}
      seal={
        <PressableSurface
          aria-label={t('home_redpackClaim')}
          aria-busy={isBusy}
          onClick={onClaim}
          className={`packet-seal font-bold ${claimText.length > 2 ? 'text-20' : 'text-32'}`}
        >
          {isBusy ? <Spinner size={32} /> : claimText}
        </PressableSurface>
      }
      tip={t('home_redpackPreviewClaimTip')}
    />
  );
}
