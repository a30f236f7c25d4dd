import { KeyRound, TriangleAlert } from 'lucide-react';
import { useProtection } from '@/data/security';
import { push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { confirm } from '@/ui-kit/ConfirmDialog/confirm';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { FactorPage } from '../home/FactorPage';

async function offerToClose() {
  const agreed = await confirm({
    image: <Icon icon={TriangleAlert} size={60} className="text-warning" />,
    message: l10nTranslate('mine_closeGoogleVerifyCodeTips'),
    cancelText: l10nTranslate('mine_closeGoogleVerifyCodeTips1'),
    confirmText: l10nTranslate('mine_continueClose'),
    buttonLayout: 'horizontal',
  });
  if (agreed) void push('/googleVerificationClose');
}

export function AuthenticatorHomeScreen() {
  const t = useText();
  const { hasAuthenticator } = useProtection();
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
