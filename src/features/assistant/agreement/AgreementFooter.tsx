/*
 * Asks for consent before advised orders are sent. Ticking the checkbox for the first time, or
 * pressing the link in its text, opens the disclaimer, and confirming that sets both states at
 * once. Until the box is ticked, the confirm button only looks disabled: it still takes clicks, so
 * that a press can shake the checkbox row and show what is missing.
 */
import { Info } from 'lucide-react';
import { useEffect, useRef, useState } from 'react';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { Icon } from '@/ui-kit/Icon';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { SheetFooter } from '@/ui-kit/Sheet/SheetFooter';
import { prefersReducedMotion } from '@/ui-kit/theme/prefersReducedMotion';
import { confirmDisclaimer } from './confirmDisclaimer';

const SHAKE_MS = 420;
/**
 * Seven keyframes make six equal steps, so at 420 ms each takes 70 ms. The first and last are 0,
 * which leaves the row where it was.
 */
const SHAKE = [0, 4, -3, 2, -2, 1, 0].map((x) => ({ transform: `translateX(${x}px)` }));

const shake = (row: Element | null) => {
  if (!prefersReducedMotion()) row?.animate(SHAKE, SHAKE_MS);
};

interface AgreementFooterProps {
  readonly confirmText: string;
  readonly isBusy: boolean;
  /** Undefined if there is nothing to send. */
  readonly onConfirm: (() => void) | undefined;
  readonly onCancel: () => void;
  /** Message that the user must read before they confirm. */
  readonly remark: string | null;
  /** Whether the checkbox shakes when the sheet opens, to draw attention to it. */
  readonly shakesOnOpen?: boolean;
}

/**
 * Footer of sheets that send advised orders. The button works only after the user has read the
 * disclaimer and ticked the checkbox.
 */
export function AgreementFooter({
  confirmText,
  isBusy,
  onConfirm,
  onCancel,
  remark,
  shakesOnOpen = false,
}: AgreementFooterProps) {
  const t = useText();
  // Stays true while the footer is mounted, so the checkbox can later be cleared and ticked again
  // without reopening the disclaimer.
  const [isRead, setRead] = useState(false);
  const [isTicked, setTicked] = useState(false);
  const row = useRef<HTMLDivElement>(null);
  const showDisclaimer = async () => {
    // Closing the disclaimer without confirming changes nothing; a tick that was already set
    // remains.
    if (!(await confirmDisclaimer())) return;
    setRead(true);
    setTicked(true);
  };
  useEffect(() => {
    if (shakesOnOpen) shake(row.current);
  }, [shakesOnOpen]);
  // The same string is put into the sentence and passed to `LinkText` as the part to make
  // clickable, so the two must match.
  const link = t('ai_aiRebalanceDisclaimerLink');
  return (
    <SheetFooter>
      {remark && (
        <p role="status" className="mb-2 text-12 text-warning">
          {remark}
        </p>
      )}
      <div ref={row}>
        <CheckRow
          checked={isTicked}
          onChange={(next) => (isRead ? setTicked(next) : void showDisclaimer())}
        >
          <LinkText
            text={t('ai_aiRebalanceAgreementPrefix', { link })}
            links={[{ text: link, onClick: () => void showDisclaimer() }]}
          />
        </CheckRow>
      </div>
      <p className="mb-3 flex gap-1 text-11 text-tertiary">
        <Icon icon={Info} size={12} className="mt-px shrink-0" />
        {t('ai_aiRebalanceDisclaimerBody')}
      </p>
      <div className="flex gap-3">
        <Button
          kind="outlined"
          label={t('ai_aiReduceDialogCancel')}
          onClick={onCancel}
          data-leave-button
          className="flex-1 basis-0"
        />
        <Button
          label={confirmText}
          loading={isBusy}
          aria-disabled={!isTicked}
          onClick={onConfirm && (isTicked ? onConfirm : () => shake(row.current))}
          className={`flex-1 basis-0 ${isTicked ? '' : 'opacity-50'}`}
        />
      </div>
    </SheetFooter>
  );
}
