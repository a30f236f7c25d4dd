import { useText } from '@/texts';
import { useBusy } from '@/ui-kit/hooks/useBusy';
import type { ModalProps } from '@/ui-kit/overlays/useModal';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { PacketDialog } from '../face/PacketDialog';
import { greetingText } from '../packetTexts';
import type { PacketPreview } from '../queries';

interface PreviewDialogProps extends ModalProps {
  readonly preview: PacketPreview;
  readonly onClaim: () => Promise<void>;
}

/** Whose packet it is, before it is opened. */
export function PreviewDialog({ preview, onClaim, ...modal }: PreviewDialogProps) {
  const t = useText();
  const { isBusy, run } = useBusy();
  const word = t('home_redpackPreviewClaim');
  return (
    <PacketDialog
      {...modal}
      title={t('home_redpackPreviewTitle')}
      heading={greetingText(preview)}
      label={t('home_redpackPreviewCreator')}
      figure={preview.creatorName || '--'}
      seal={
        <PressableSurface
          aria-label={t('home_redpackClaim')}
          aria-busy={isBusy}
          onClick={() => void run(onClaim)}
          className={`packet-seal font-bold ${word.length > 2 ? 'text-20' : 'text-32'}`}
        >
          {isBusy ? <Spinner size={32} /> : word}
        </PressableSurface>
      }
      tip={t('home_redpackPreviewClaimTip')}
    />
  );
}
