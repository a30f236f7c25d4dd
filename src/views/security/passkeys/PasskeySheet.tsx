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
  otherWay: string;
}

/** Requests the passkey immediately, and again when the user taps the button. */
export function PasskeySheet({ owner, otherWay, close, ...control }: PasskeySheetProps) {
  const t = useText();
  const [isAsking, setAsking] = useState(true);
  const [problem, setProblem] = useState('');

  async function ask() {
    setAsking(true);
    setProblem('');
    const proof = await verifyWithPasskey(owner);
    if (proof.data) return close({ token: proof.data });
    setProblem(failureMessageOf(proof));
    setAsking(false);
  }

  const begun = useRef(false);
  const begin = useEffectEvent(() => {
    if (!begun.current) void ask();
    begun.current = true;
  });
  useEffect(() => begin(), []);

  return (
    <Sheet
      {...control}
      title={t(problem ? 'mine_passkeyRetry' : 'mine_passkeyVerifyWithPasskey')}
      closesOnTapOutside={false}
      footer={
        <div className="space-y-2">
          <Button
            label={t(problem ? 'mine_passkeyVerifyAgain' : 'mine_securityVerification')}
            loading={isAsking}
            onClick={ask}
          />
          <Button
            kind="tonal"
            label={otherWay}
            disabled={isAsking}
            onClick={() => close('otherWay')}
          />
        </div>
      }
    >
      <div className="space-y-4 py-6">
        <PasskeyPicture waiting={isAsking} />
        <p role="status" className="min-h-10 text-balance text-center text-14 text-secondary">
          {problem}
        </p>
        <PasskeyHint />
      </div>
    </Sheet>
  );
}
