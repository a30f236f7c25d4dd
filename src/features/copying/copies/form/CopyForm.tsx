import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type CopySettings, copyKey, copySettings } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { isUnopposedOrTell, useIsSending } from '@/data/sending';
import { formatDecimal } from '@/lib/numbers';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { leaveForCopies, showCopyingPart } from '../../copyingPart';
import { LeaderProfileCard } from '../../leaders/LeaderProfileCard';
import { CopyNotice } from '../CopyNotice';
import { EndButton } from '../EndButton';
import { useCopyActions } from '../useCopyActions';
import { NewAmount, PresentAmount } from './AmountPart';
import { type CopyDraft, copyTerms } from './copyTerms';
import { FurtherTerms } from './FurtherTerms';
import { findObjection } from './findObjection';
import { SpotAvailable } from './SpotAvailable';
import { showAgreement } from './showAgreement';
import { useAgreement } from './useAgreement';
import { useAmountProblem } from './useAmountProblem';

interface CopyFormProps {
  readonly profile: LeaderProfile;
  readonly symbols: readonly string[];
  /** Null for a new copy. */
  readonly settings: CopySettings | null;
}

/** On which terms a lead trader is copied. */
export function CopyForm({ profile, symbols, settings }: CopyFormProps) {
  const t = useText();
  const { close } = usePage<'/futuresCopierEditCopyScreen'>();
  const client = useQueryClient();
  const { uid } = profile;
  const [draft, setDraft] = useState<CopyDraft>({ amount: '' });
  const problem = useAmountProblem(profile, draft.amount);
  const agreement = useAgreement(profile);
  const { start, changeTerms } = useCopyActions(uid);
  const terms = copyTerms({ profile, symbols, settings, draft });

  async function confirm() {
    if (settings) {
      const mayLeave = () => isUnopposedOrTell(findObjection(client, uid, settings, symbols));
      if (!(await changeTerms(terms, symbols, mayLeave))) return;
      // The next update may follow before the exchange has said so.
      client.setQueryData(copySettings(uid).queryKey, (now) => now && { ...now, ...terms });
      return close();
    }
    if (problem) return showToast(problem);
    if (!agreement.isAgreed) return showToast(t('trade_pleaseAgreeUserAgreement'));
    const isHere = watchPlace();
    const mayLeave = () => isUnopposedOrTell(agreement.findObjection());
    if (!(await start(terms, symbols, mayLeave))) return;
    // Who has gone on to something else finds that as it was.
    if (!isHere()) return close(true);
    showCopyingPart('mine');
    leaveForCopies();
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_smartCopy')} />}
      footer={
        <>
          {!settings && (
            <>
              <div role="status">
                {agreement.hasChanged && <TermsChanged ratio={profile.profitShareRatio} />}
              </div>
              <CheckRow checked={agreement.isAgreed} onChange={agreement.agree}>
                <LinkText
                  text={t('trade_readAndAgree', { agreement: t('trade_copyUserAgreement') })}
                  links={[{ text: t('trade_copyUserAgreement'), onClick: showAgreement }]}
                />
              </CheckRow>
            </>
          )}
          <Button
            label={t(settings ? 'trade_update' : 'trade_followNow')}
            loading={useIsSending(copyKey(uid))}
            onClick={confirm}
          />
        </>
      }
    >
      <div className="space-y-4">
        <LeaderProfileCard
          profile={profile}
          isCopied={settings !== null}
          action={settings && <EndButton uid={uid} onEnded={() => close()} />}
        />
        <CopyNotice profile={profile} />
        <TipsBar>{t('trade_copyWarning')}</TipsBar>
        <section className="space-y-3">
          {settings ? (
            <PresentAmount uid={uid} settings={settings} />
          ) : (
            <NewAmount
              amount={draft.amount}
              problem={problem}
              onChange={(amount) => setDraft({ ...draft, amount })}
            />
          )}
          <SpotAvailable />
        </section>
        <FurtherTerms
          symbols={symbols}
          terms={terms}
          onChange={(change) => setDraft((now) => ({ ...now, ...change }))}
        />
      </div>
    </PageFrame>
  );
}

function TermsChanged({ ratio }: { readonly ratio: string | null }) {
  const t = useText();
  const written = ratio === null ? '--' : formatDecimal(ratio, 2, { trimZeros: true });
  return (
    <div className="pb-2">
      <TipsBar>{t('trade_termsChanged', { ratio: written })}</TipsBar>
    </div>
  );
}
