import { UserRound } from 'lucide-react';
import { useState } from 'react';
import { useOwnLeaderProfile } from '@/data/copying/leaders';
import { applyingToLead, leadingKey } from '@/data/copying/leading';
import { useIsSending } from '@/data/sending';
import { returnToPageBefore, usePage } from '@/navigation';
import { reasonOf } from '@/net/http';
import { useUser } from '@/session';
import { useText } from '@/texts';
import { CheckRow } from '@/ui-kit/CheckRow/CheckRow';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { TwoButtonBar } from '@/ui-kit/TwoButtonBar/TwoButtonBar';
import { tellInTurn } from '@/views/sending';
import { showCopyingPart } from '../../copyingPart';
import { useSendCopying } from '../../useSendCopying';
import { attachAvatar, changeDraft, useDraft } from '../application/draft';
import { mergePositions } from '../application/mergePositions';
import { isNickName, ProfileFields } from '../application/ProfileFields';
import { StepHeader } from '../application/StepHeader';
import { showLeadAgreement } from '../showLeadAgreement';
import { tellReview } from '../tellReview';

/** The exchange's code for them. */
const SEPARATE_POSITIONS = '110018';

/** Who others will copy; then the application leaves. */
export function ApplyProfileScreen() {
  const t = useText();
  const { close } = usePage();
  const user = useUser();
  const former = useOwnLeaderProfile().data;
  const draft = useDraft();
  const [isAgreed, setAgreed] = useState(false);
  const send = useSendCopying();
  const nickName = draft.nickName ?? (former?.nickName || user?.nickName || '');
  const intro = draft.intro ?? former?.intro ?? '';

  /** What the user agrees to send stays, also once more is known of him. */
  function agree(isAgreed: boolean) {
    setAgreed(isAgreed);
    changeDraft(() => ({ nickName, intro }));
  }

  async function apply() {
    const avatar = draft.avatar?.address ?? user?.avatarUrl ?? '';
    const proofs = draft.proofs.map(({ address }) => address);
    const isHere = watchPlace();
    const isSent = await send(applyingToLead({ nickName, intro, avatar }, proofs), {
      onPlaced(_outcome, { say }) {
        if (!isHere()) say(t('trade_waitApplyResult'), 'success');
      },
      onRefused: (refusal, { say }) =>
        refusal.code === SEPARATE_POSITIONS
          ? tellInTurn(() => mergePositions(refusal.message), { isHere: isHere() })
          : say(reasonOf(refusal)),
    });
    if (!isSent || !isHere()) return;
    await tellReview('trade_waitApplyResult');
    if (!isHere()) return;
    showCopyingPart('mine');
    returnToPageBefore('/futuresCopyApplyTraderStep1');
  }

  return (
    <PageFrame
      bar={<NavigationBar title={t('trade_applyForTrader', { name: t('common_appName') })} />}
      footer={
        <>
          <CheckRow checked={isAgreed} onChange={agree}>
            <LinkText
              text={t('trade_readAndAgree', { agreement: t('trade_traderAgreement') })}
              links={[{ text: t('trade_traderAgreement'), onClick: showLeadAgreement }]}
            />
          </CheckRow>
          <TwoButtonBar
            secondary={{
              label: t('assets_previousStep'),
              onClick: () => close(),
              'data-way-out': true,
            }}
            primary={{
              label: t('trade_submitApply'),
              loading: useIsSending(leadingKey),
              onClick: isAgreed && isNickName(nickName) ? apply : undefined,
            }}
          />
        </>
      }
    >
      <StepHeader step={2} icon={UserRound} tips={t('trade_setYourInfoTips')} />
      <ProfileFields
        nickName={nickName}
        intro={intro}
        avatar={draft.avatar?.preview ?? null}
        isTyped={draft.nickName !== null}
        onChange={(change) => changeDraft(() => change)}
        onAddAvatar={async () => {
          const avatar = await attachAvatar();
          if (avatar) changeDraft(() => ({ avatar }));
        }}
        onRemoveAvatar={() => changeDraft(() => ({ avatar: null }))}
      />
    </PageFrame>
  );
}
