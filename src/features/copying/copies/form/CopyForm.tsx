import { useState } from 'react';
import { type CopySettings, copyKey } from '@/data/copying/copies';
import type { LeaderProfile } from '@/data/copying/leaders';
import { useCoin } from '@/data/markets';
import { useIsSending } from '@/data/sending';
import { COPY_AMOUNT_DECIMALS } from '@/lib/copying';
import { tryParseDecimal } from '@/lib/decimal';
import { formatDecimal } from '@/lib/numbers';
import { usePage } from '@/navigation';
import { useText } from '@/texts';
import { AmountField } from '@/ui-kit/AmountField/AmountField';
import { Button } from '@/ui-kit/Button/Button';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { DottedUnderlineText } from '@/ui-kit/DottedUnderlineText/DottedUnderlineText';
import { LabelFigure } from '@/ui-kit/LabelFigure/LabelFigure';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { TipsBar } from '@/ui-kit/TipsBar/TipsBar';
import { showToast } from '@/ui-kit/Toast/showToast';
import { LeaderProfileCard } from '@/views/copying';
import { showCopyingPart } from '../../copyingPart';
import { useCopyActions } from '../useCopyActions';
import { adjustAmount } from './adjustAmount';
import { type CopyDraft, copyTerms } from './copyForm';
import { FurtherTerms } from './FurtherTerms';
import { SpotAvailable } from './SpotAvailable';
import { showAgreement } from './showAgreement';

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
  const { uid } = profile;
  const [draft, setDraft] = useState<CopyDraft>({ amount: '' });
  const [isAgreed, setAgreed] = useState(false);
  const { start, changeTerms } = useCopyActions(uid);
  const terms = copyTerms({ profile, symbols, settings, draft });

  async function confirm() {
    if (settings) {
      if (await changeTerms(terms)) close();
      return;
    }
    if (!tryParseDecimal(draft.amount)?.gt(0)) return showToast(t('trade_enterCopyAmount'));
    if (!isAgreed) return showToast(t('trade_pleaseAgreeUserAgreement'));
    if (!(await start(terms))) return;
    showCopyingPart('mine');
    close(true);
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_smartCopy')} />}
      footer={
        <>
          {!settings && (
            <CheckRow checked={isAgreed} onChange={setAgreed}>
              <LinkText
                text={t('trade_readAndAgree', { agreement: t('trade_copyUserAgreement') })}
                links={[{ text: t('trade_copyUserAgreement'), onClick: showAgreement }]}
              />
            </CheckRow>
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
        <LeaderProfileCard profile={profile} />
        <TipsBar>{t('trade_copyWarning')}</TipsBar>
        <section className="space-y-3">
          {settings ? (
            <PresentAmount uid={uid} amount={settings.subAccountBalance} />
          ) : (
            <>
              <p className="text-14">
                <AmountLabel />
              </p>
              <AmountField
                aria-label={t('trade_copyAmount')}
                placeholder={t('trade_enterCopyAmount')}
                value={draft.amount}
                onChange={(amount) => setDraft({ ...draft, amount })}
                decimals={COPY_AMOUNT_DECIMALS}
                unit="USDT"
              />
            </>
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

function AmountLabel() {
  const t = useText();
  const title = t('trade_copyAmount');
  return (
    <DottedUnderlineText onClick={() => showTip({ title, message: t('trade_copyAmountTips') })}>
      {title}
    </DottedUnderlineText>
  );
}

interface PresentAmountProps {
  readonly uid: string;
  readonly amount: string | null;
}

/** It changes by itself, with profit and loss; the user adds to it or takes from it. */
function PresentAmount({ uid, amount }: PresentAmountProps) {
  const t = useText();
  const places = useCoin('USDT')?.showPrecision ?? 2;
  return (
    <LabelFigure
      size="large"
      label={<AmountLabel />}
      value={amount === null ? '--' : `${formatDecimal(amount, places)} USDT`}
      trailing={
        <Button
          kind="tonal"
          size="extraSmall"
          fit="loose"
          label={t('trade_adjust')}
          onClick={() => adjustAmount(uid)}
        />
      }
    />
  );
}
