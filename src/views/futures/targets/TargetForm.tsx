import type { ReactNode } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';

interface TargetFormProps {
  readonly children: ReactNode;
  readonly isSending: boolean;
  /** Undefined while there is nothing to confirm. */
  readonly onConfirm: (() => void) | undefined;
}

/** Scrollable form with a button that is always visible. */
export function TargetForm({ children, isSending, onConfirm }: TargetFormProps) {
  const t = useText();
  return (
    <div className="flex h-full flex-col">
      <div className="min-h-0 flex-1 space-y-5 overflow-y-auto overscroll-contain px-4 py-4">
        {children}
      </div>
      <div className="border-t px-4 pt-3 pb-[max(16px,var(--inset-bottom))]">
        <Button label={t('trade_confirm')} loading={isSending} onClick={onConfirm} />
      </div>
    </div>
  );
}
