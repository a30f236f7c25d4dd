import { FingerprintPattern } from 'lucide-react';
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { shellPlatform } from '@/platform/shell';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { Icon } from '@/ui-kit/Icon';
import type { OverlayControl } from '@/ui-kit/overlays/openOverlay';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Sheet } from '@/ui-kit/Sheet/Sheet';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { provePasskey } from './provePasskey';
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
    setProblem(proof.msg || t('common_unknownError'));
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
          <PressableSurface
            disabled={isAsking}
            onClick={() => close('otherWay')}
            className="h-11 w-full rounded-lg font-medium text-14 text-secondary"
          >
            {otherWay}
          </PressableSurface>
        </div>
      }
    >
      <div className="flex flex-col items-center gap-4 py-6">
        <span
          className={`grid size-28 place-items-center rounded-full bg-accent/12 text-accent ${isAsking ? 'animate-pulse' : ''}`}
        >
          <Icon icon={FingerprintPattern} size={56} />
        </span>
        <p role="status" className="min-h-10 text-center text-14 text-secondary">
          {problem}
        </p>
        {shellPlatform() === 'android' && (
          <TipsBar>
            {t('mine_passkeyEnsureGsmEnable')}
            <span className="text-accent"> {t('mine_passkeyGps')}</span>
          </TipsBar>
        )}
      </div>
    </Sheet>
  );
}
