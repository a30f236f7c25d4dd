import { useQueryClient } from '@tanstack/react-query';
import { KeyRound, TriangleAlert } from 'lucide-react';
import { useVerificationMethods } from '@/data/security';
import { quickWithdrawalSettingsQuery } from '@/data/withdrawals';
import { withTimeout } from '@/lib/withTimeout';
import { push } from '@/navigation';
import { fetchLatest } from '@/net/http';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { blockPageWhile } from '@/ui-kit/LoadingOverlay/blockPageWhile';
import { showOffer } from '@/ui-kit/OfferDialog/showOffer';
import { FactorPage } from '../home/FactorPage';

const SETTING_TIMEOUT_MS = 2_000;

/**
 * Returns whether the user wants to turn the authenticator off although quick withdrawal is on.
 * Small amounts could still be withdrawn to trusted addresses without verification, and only a code
 * of this authenticator can stop that.
 */
async function confirmCloseDespiteQuickWithdrawal(): Promise<boolean> {
  const choice = await showOffer({
    title: l10nTranslate('mine_closeGoogleVerifyCode'),
    message: `${l10nTranslate('mine_closeGoogleVerifyCodeTips')}\n\n${l10nTranslate('security_quickStaysOn')}`,
    secondaryText: l10nTranslate('mine_closeGoogleVerifyCodeTips1'),
    primaryText: l10nTranslate('mine_continueClose'),
    linkText: l10nTranslate('security_quickOffFirst'),
  });
  if (choice === 'link') void push('/securityWithdrawalHome');
  return choice === 'primary';
}

const confirmClose = () =>
  confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('mine_closeGoogleVerifyCodeTips'),
    cancelText: l10nTranslate('mine_closeGoogleVerifyCodeTips1'),
    confirmText: l10nTranslate('mine_continueClose'),
    buttonLayout: 'horizontal',
  });

export function AuthenticatorHomeScreen() {
  const t = useText();
  const { hasAuthenticator } = useVerificationMethods();
  const client = useQueryClient();
  const offerToClose = async () => {
    // If the setting can't be loaded in time, the user can turn the authenticator off without the
    // warning.
    const request = withTimeout(
      fetchLatest(client, quickWithdrawalSettingsQuery),
      SETTING_TIMEOUT_MS,
    );
    const quickWithdrawal = await blockPageWhile(request.catch(() => null));
    const agrees = await (quickWithdrawal?.isOn
      ? confirmCloseDespiteQuickWithdrawal()
      : confirmClose());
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
