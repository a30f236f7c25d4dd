import { Smartphone } from 'lucide-react';
import { uaTime, useProtection } from '@/data/security';
import { popBackTo, push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { watchPlace } from '@/ui-kit/overlays/watchPlace';
import { changeProtection } from '../changes/changeProtection';
import { findProtection } from '../changes/protection.lookUp';
import { FactorPage } from '../home/FactorPage';

/** Off takes a proof; on only adds one. */
async function turnOn() {
  const isHere = watchPlace();
  const isOn = await changeProtection(
    {
      key: 'phone codes',
      path: '/spot/api/user/open_mobile_verify',
      body: { securityInfo: '', uaTime: uaTime() },
      find: findProtection({ checksMobile: true, shown: 'mine_securePhoneVerify' }),
    },
    { placed: l10nTranslate('mine_changeSuccess') },
  );
  if (isOn && isHere()) popBackTo('/securityHome');
}

export function PhoneHomeScreen() {
  const t = useText();
  const { mobile, checksMobile } = useProtection();
  return (
    <FactorPage
      title={t('mine_securePhoneVerification')}
      icon={Smartphone}
      isLinked={mobile !== null}
      tips={t('mine_secureModifyPhoneTips1')}
    >
      <ListRow
        title={mobile ? <bdi dir="ltr">{mobile}</bdi> : t('mine_secureBindPhone')}
        value={mobile === null ? undefined : t('security_change')}
        onClick={() => push(mobile ? '/phoneVerificationUpdate' : '/phoneVerificationBind')}
      />
      {mobile && (
        <SwitchRow
          title={t('mine_securePhoneVerify')}
          checked={checksMobile}
          onChange={(wanted) => (wanted ? turnOn() : push('/phoneVerificationClose'))}
        />
      )}
    </FactorPage>
  );
}
