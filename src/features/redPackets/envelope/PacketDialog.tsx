import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Dialog } from '@/ui-kit/Dialog/Dialog';
import type { ModalProps } from '@/ui-kit/overlays/useModal';
import { ShrinkText } from '@/ui-kit/ShrinkText/ShrinkText';
import { PacketEnvelope } from './PacketEnvelope';

interface PacketDialogProps extends ModalProps {
  readonly title: string;
  /** Large text on the envelope's flap. */
  readonly heading: string;
  readonly label: string;
  readonly value: string;
  readonly note?: string;
  readonly seal: ReactNode;
  readonly tip: string;
}

/** Dialog that looks like an envelope, before and after the packet is opened. */
export function PacketDialog({
  title,
  heading,
  label,
  value,
  note,
  seal,
  tip,
  ...modal
}: PacketDialogProps) {
  const t = useText();
  return (
    <Dialog {...modal} label={title || t('home_redpackPreviewTitle')}>
      <PacketEnvelope className="flex min-h-0 flex-col items-center gap-5 overflow-y-auto px-6 pt-6 pb-6 text-center">
        <header className="packet-flap gap-5">
          <h2 className="font-medium text-14 opacity-90">{title}</h2>
          <p className="wrap-anywhere flex min-h-14 items-center text-balance font-bold text-20 text-(--packet-gold)">
            <bdi>{heading}</bdi>
          </p>
        </header>
        <div className="packet-slip mt-4 w-full px-4 py-5">
          <p className="text-12 opacity-75">{label}</p>
          <ShrinkText className="mt-2 max-w-full font-bold text-24 tabular-nums">
            <bdi>{value}</bdi>
          </ShrinkText>
          {note && <p className="mt-2 text-12 opacity-75">{note}</p>}
        </div>
        {seal}
        <p className="text-12 opacity-85">{tip}</p>
      </PacketEnvelope>
      <button type="button" onClick={modal.onClose} className="sr-only">
        {t('kit_close')}
      </button>
    </Dialog>
  );
}
