import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { failureMessageOf } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { PasskeyHint, PasskeyPicture } from './PasskeyParts';
import { verifyWithPasskey } from './passkeys';
import type { PasskeyOwner } from './requests';

/** Token of the successful verification, or `otherWay` if the user prefers another method. */
export type PasskeyOutcome = { readonly token: string } | 'otherWay';

interface PasskeySheetProps extends OverlayControl<PasskeyOutcome> {
  owner: PasskeyOwner;
  /** Label of the button for the other method. */
  otherWayLabel: string;
}

/** Requests the passkey immediately, and again when the user taps the button. */
export function PasskeySheet({ owner, otherWayLabel, close, ...control }: PasskeySheetProps) {
  const t = useText();
  const [isVerifying, setVerifying] = useState(true);
  const [problem, setProblem] = useState('');

  async function verify() {
    setVerifying(true);
    setProblem('');
    const result = await verifyWithPasskey(owner);
    if (result.data) return close({ token: result.data });
    setProblem(failureMessageOf(result));
    setVerifying(false);
  }

  // Effects run again when a covered page is displayed again. Don't request the passkey then.
  const hasStarted = useRef(false);
  const start = useEffectEvent(() => {
    if (!hasStarted.current) void verify();
    hasStarted.current = true;
  });
  useEffect(() => start(), []);

  return (
    <Sheet
      {...control}
      title={t(problem ? 'mine_passkeyRetry' : 'mine_passkeyVerifyWithPasskey')}
      closesOnTapOutside={false}
      footer={
        <div className="space-y-2">
          <Button
            label={t(problem ? 'mine_passkeyVerifyAgain' : 'mine_securityVerification')}
            loading={isVerifying}
            onClick={verify}
          />
          <Button
            kind="tonal"
            label={otherWayLabel}
            disabled={isVerifying}
            onClick={() => close('otherWay')}
          />
        </div>
      }
    >
      <div className="space-y-4 py-6">
        <PasskeyPicture waiting={isVerifying} />
        <p role="status" className="min-h-10 text-balance text-center text-14 text-secondary">
          {problem}
        </p>
        <PasskeyHint />
      </div>
    </Sheet>
  );
}
