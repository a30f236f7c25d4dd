import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { reasonOf } from '@/net/http';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { PasskeyHint, PasskeyPicture } from './PasskeyParts';
import { provePasskey } from './passkeys';
import type { PasskeyOwner } from './requests';

/** The token that stands for the proof, or the user's wish for another way. */
export type PasskeyOutcome = { readonly token: string } | 'otherWay';

interface PasskeySheetProps extends OverlayControl<PasskeyOutcome> {
  owner: PasskeyOwner;
  /** Names the other way. */
  otherWay: string;
}

/** Asks for a passkey at once, and again when the user says so. */
export function PasskeySheet({ owner, otherWay, close, ...control }: PasskeySheetProps) {
  const t = useText();
  const [isAsking, setAsking] = useState(true);
  const [problem, setProblem] = useState('');

  async function ask() {
    setAsking(true);
    setProblem('');
    const proof = await provePasskey(owner);
    if (proof.data) return close({ token: proof.data });
    setProblem(reasonOf(proof));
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
