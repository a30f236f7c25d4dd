import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { failureMessageOf, responseIsSuccess } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { showToast } from '@/ui-kit/Toast/showToast';
import { startResendPause, useSecondsUntilResend } from './codes/resendTimes';
import { requestCode } from './codes/sendCode';
import type { VerificationItem } from './VerificationItem';

interface SendCodeButtonProps {
  item: VerificationItem;
  onTap: () => void;
  /**
   * Called with the reason if the code couldn't be sent, and with an empty string when another
   * attempt starts.
   */
  onProblem: (message: string) => void;
}

/** Button that sends a code, then counts down the seconds until the next one can be requested. */
export function SendCodeButton({ item, onTap, onProblem }: SendCodeButtonProps) {
  const t = useText();
  const { type, operationType, account, token } = item;
  /**
   * A code is only valid for one purpose, and during a sign-in only for that sign-in, so each has a
   * countdown of its own.
   */
  const pauseKey = [type, operationType, account, token].join(' ');
  const seconds = useSecondsUntilResend(pauseKey);
  const [sending, setSending] = useState(false);
  const [isSent, setIsSent] = useState(false);

  async function send() {
    const isStillHere = createStillHereCheck();
    setSending(true);
    setIsSent(false);
    onProblem('');
    const result = await requestCode(item).finally(() => setSending(false));
    if (!responseIsSuccess(result)) return onProblem(failureMessageOf(result));
    startResendPause(pauseKey);
    if (!item.showsSentToast) setIsSent(true);
    else if (isStillHere()) showToast(t('authentication_sendSuccess'), 'success');
  }

  // Effects run again when a covered page is displayed again. Don't send another code then.
  const hasStarted = useRef(false);
  const start = useEffectEvent(() => {
    if (hasStarted.current) return;
    hasStarted.current = true;
    if (item.autoSend && seconds === 0) void send();
  });
  useEffect(() => start(), []);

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
        // Keeps the focus in the field. Otherwise the second tap of a double tap would close the
        // keyboard.
        onMouseDown={(event) => event.preventDefault()}
        // The countdown must stay readable while the button is disabled.
        className="min-w-22 tabular-nums disabled:bg-fill disabled:text-secondary"
      />
      {/* Screen readers don't announce the countdown, so tell them that the code was sent. */}
      <span role="status" className="sr-only">
        {isSent && t('authentication_sendSuccess')}
      </span>
    </>
  );
}
