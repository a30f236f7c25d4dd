import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { type CopySettings, copyActionKey, copySettingsQuery } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { passesCheckOrNotify, useIsSending } from '@/data/sending';
import { formatDecimal } from '@/lib/numbers';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { returnToCopies, showCopyTradingTab } from '../../copyTradingTab';
import { LeaderProfileCard } from '../../leaders/LeaderProfileCard';
import { CopyNotice } from '../CopyNotice';
import { EndCopyButton } from '../EndCopyButton';
import { useCopyActions } from '../useCopyActions';
import { buildCopyTerms, type CopyDraft } from './buildCopyTerms';
import { CurrentCopyAmount, NewCopyAmount } from './CopyAmount';
import { findConflictingChange } from './findConflictingChange';
import { MoreCopySettings } from './MoreCopySettings';
import { SpotAvailable } from './SpotAvailable';
import { showAgreement } from './showAgreement';
import { useAgreement } from './useAgreement';
import { useAmountProblem } from './useAmountProblem';

/** Result of the page if the user has started a copy on it. */
const HAS_STARTED_COPYING = true;

interface CopyFormProps {
  readonly profile: LeaderProfile;
  readonly symbols: readonly string[];
  /** Null for a new copy. */
  readonly settings: CopySettings | null;
}

/** Form to start copying a lead trader, or to change an existing copy. */
export function CopyForm({ profile, symbols, settings }: CopyFormProps) {
  const t = useText();
  const { close } = usePage<'/futuresCopierEditCopyScreen'>();
  const client = useQueryClient();
  const { uid } = profile;
  const [draft, setDraft] = useState<CopyDraft>({ amount: '' });
  const problem = useAmountProblem(profile, draft.amount);
  const agreement = useAgreement(profile);
  const { start, changeTerms } = useCopyActions(uid);
  const terms = buildCopyTerms({ profile, symbols, settings, draft });

  async function submit() {
    if (settings) {
      const checkBeforeSending = () =>
        passesCheckOrNotify(findConflictingChange(client, uid, settings, symbols));
      if (!(await changeTerms(terms, symbols, checkBeforeSending))) return;
      // Cache the new terms, so that the form doesn't show the old ones if it is opened again
      // before they are reloaded.
      client.setQueryData(
        copySettingsQuery(uid).queryKey,
        (current) => current && { ...current, ...terms },
      );
      return close();
    }
    if (problem) return showToast(problem);
    if (!agreement.isAgreed) return showToast(t('trade_pleaseAgreeUserAgreement'));
    const isStillHere = createStillHereCheck();
    const checkBeforeSending = () => passesCheckOrNotify(agreement.findProblem());
    if (!(await start(terms, symbols, checkBeforeSending))) return;
    // If the user is on another page by now, they stay there.
    if (!isStillHere()) return close(HAS_STARTED_COPYING);
    showCopyTradingTab('mine');
    returnToCopies();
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
            loading={useIsSending(copyActionKey(uid))}
            onClick={submit}
          />
        </>
      }
    >
      <div className="space-y-4">
        <LeaderProfileCard
          profile={profile}
          isCopied={settings !== null}
          action={settings && <EndCopyButton uid={uid} onEnded={() => close()} />}
        />
        <CopyNotice profile={profile} />
        <TipsBar>{t('trade_copyWarning')}</TipsBar>
        <section className="space-y-3">
          {settings ? (
            <CurrentCopyAmount uid={uid} settings={settings} />
          ) : (
            <NewCopyAmount
              amount={draft.amount}
              problem={problem}
              onChange={(amount) => setDraft({ ...draft, amount })}
            />
          )}
          <SpotAvailable />
        </section>
        <MoreCopySettings
          symbols={symbols}
          terms={terms}
          onChange={(change) => setDraft((current) => ({ ...current, ...change }))}
        />
      </div>
    </PageFrame>
  );
}

function TermsChanged({ ratio }: { readonly ratio: string | null }) {
  const t = useText();
  const ratioText = ratio === null ? '--' : formatDecimal(ratio, 2, { trimZeros: true });
  return (
    <div className="pb-2">
      <TipsBar>{t('trade_termsChanged', { ratio: ratioText })}</TipsBar>
    </div>
  );
}
