import { useQueryClient } from '@tanstack/react-query';
import { KeyRound, TriangleAlert } from 'lucide-react';
import { useProtection } from '@/data/security';
import { quickWithdrawalQuery } from '@/data/withdrawals';
import { withinTime } from '@/lib/withinTime';
import { push } from '@/navigation';
import { askLatest } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { showOffer } from '@/ui-kit/ActionDialog/showOffer';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { whileLoading } from '@/ui-kit/LoadingOverlay/whileLoading';
import { FactorPage } from '../home/FactorPage';

const PATIENCE_MS = 2_000;

/** Small sums to trusted addresses would go on leaving without a proof, and only a code of it stops that. */
async function mayCloseWithQuickWithdrawal(): Promise<boolean> {
  const answer = await showOffer({
    title: l10nTranslate('mine_closeGoogleVerifyCode'),
    message: `${l10nTranslate('mine_closeGoogleVerifyCodeTips')}\n\n${l10nTranslate('security_quickStaysOn')}`,
    secondaryText: l10nTranslate('mine_closeGoogleVerifyCodeTips1'),
    primaryText: l10nTranslate('mine_continueClose'),
    linkText: l10nTranslate('security_quickOffFirst'),
  });
  if (answer === 'link') void push('/securityWithdrawalHome');
  return answer === 'primary';
}

const mayClose = () =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('mine_closeGoogleVerifyCodeTips'),
    cancelText: l10nTranslate('mine_closeGoogleVerifyCodeTips1'),
    confirmText: l10nTranslate('mine_continueClose'),
    buttonLayout: 'horizontal',
  });

export function AuthenticatorHomeScreen() {
  const t = useText();
  const { hasAuthenticator } = useProtection();
  const client = useQueryClient();
  const offerToClose = async () => {
    // Where it isn't known, that holds nobody up.
    const asked = withinTime(askLatest(client, quickWithdrawalQuery), PATIENCE_MS);
    const quick = await whileLoading(asked.catch(() => null));
    const agrees = await (quick?.isOn ? mayCloseWithQuickWithdrawal() : mayClose());
    if (agrees) void push('/googleVerificationClose');
  };
  return (
    <FactorPage
      title={t('mine_secureBindGaVer')}
      icon={KeyRound}
      isLinked={hasAuthenticator}
      tips={t('mine_secureBindGaTips6')}
    >
      {hasAuthenticator ? (
        <>
          <ListRow
            title={t('mine_secureModifyBindingGa')}
            onClick={() => push('/googleVerificationBindUpdate', { isChange: true })}
          />
          <ListRow title={t('mine_closeGoogleVerifyCode')} onClick={offerToClose} />
        </>
      ) : (
        <ListRow
          title={t('mine_secureBindingGa')}
          onClick={() => push('/googleVerificationBind')}
        />
      )}
    </FactorPage>
  );
}
