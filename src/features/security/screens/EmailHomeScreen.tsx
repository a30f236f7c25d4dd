import { Mail } from 'lucide-react';
import { useVerificationMethods } from '@/data/security';
import { push } from '@/navigation';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { FactorPage } from '../home/FactorPage';

export function EmailHomeScreen() {
  const t = useText();
  const { email } = useVerificationMethods();
  return (
    <FactorPage
      title={t('mine_secureEmailVerification')}
      icon={Mail}
      isLinked={email !== null}
      tips={t('mine_secureEmailTips')}
    >
      <ListRow
        title={email ?? t('mine_secureBindingEmail')}
        value={email === null ? undefined : t('security_change')}
        onClick={() => push(email ? '/emailVerificationUpdate' : '/emailVerificationBind')}
      />
    </FactorPage>
  );
}
