import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { reasonOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { showToast } from '@/ui-kit/Toast/showToast';
import { startResendPause, useSecondsUntilResend } from './codes/resendTimes';
import { requestCode } from './codes/sendCode';
import type { VerificationItem } from './VerificationItem';

interface SendCodeButtonProps {
  item: VerificationItem;
  onTap: () => void;
  /** What kept the code from being sent; empty when another try begins. */
  onProblem: (message: string) => void;
}

/** Sends a code, then counts the seconds until the next one can be asked for. */
export function SendCodeButton({ item, onTap, onProblem }: SendCodeButtonProps) {
  const t = useText();
  const { type, operationType, account, token } = item;
  /** A code is good for one purpose, and in a sign-in for that one. */
  const pause = [type, operationType, account, token].join(' ');
  const seconds = useSecondsUntilResend(pause);
  const [sending, setSending] = useState(false);
  const [isSent, setIsSent] = useState(false);

  async function send() {
    const isHere = watchPlace();
    setSending(true);
    setIsSent(false);
    onProblem('');
    const result = await requestCode(item).finally(() => setSending(false));
    if (!responseIsSuccess(result)) return onProblem(reasonOf(result));
    startResendPause(pause);
    if (!item.saysSent) setIsSent(true);
    else if (isHere()) showToast(t('authentication_sendSuccess'), 'success');
  }

  // Coming back to a covered page is no reason to send another one.
  const begun = useRef(false);
  const begin = useEffectEvent(() => {
    if (begun.current) return;
    begun.current = true;
    if (item.autoSend && seconds === 0) void send();
  });
  useEffect(() => begin(), []);

  const tap = () => {
    onTap();
    void send();
  };
  return (
    <>
      <Button
        kind="tonal"
        size="extraSmall"
        fit="loose"
        label={seconds > 0 ? `${seconds} S` : t('mine_getCode')}
        loading={sending}
        onClick={seconds > 0 ? undefined : tap}
        // A second tap doesn't take the keyboard away that the first has opened.
        onMouseDown={(event) => event.preventDefault()}
        // Off, it still has to be read.
        className="min-w-22 tabular-nums disabled:bg-fill disabled:text-secondary"
      />
      {/* The seconds that begin to run say it to the eye only. */}
      <span role="status" className="sr-only">
        {isSent && t('authentication_sendSuccess')}
      </span>
    </>
  );
}
