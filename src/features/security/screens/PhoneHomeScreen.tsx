import { Smartphone } from 'lucide-react';
import { deviceTime, useVerificationMethods } from '@/data/security';
import { popBackTo, push } from '@/navigation';
import { l10nTranslate, useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { createStillHereCheck } from '@/ui-kit/overlays/createStillHereCheck';
import { changeSecuritySetting } from '../changes/changeSecuritySetting';
import { protectionLookUp } from '../changes/protection.lookUp';
import { FactorPage } from '../home/FactorPage';

/** Turns verification codes by phone on. Only turning them off requires a verification. */
async function turnOnPhoneCodes() {
  const isStillHere = createStillHereCheck();
  const isOn = await changeSecuritySetting(
    {
      key: 'phone codes',
      path: '/spot/api/user/open_mobile_verify',
      body: { securityInfo: '', uaTime: deviceTime() },
      lookUp: protectionLookUp({ checksMobile: true, shown: 'mine_securePhoneVerify' }),
    },
    { placed: l10nTranslate('mine_changeSuccess') },
  );
  if (isOn && isStillHere()) popBackTo('/securityHome');
}

export function PhoneHomeScreen() {
  const t = useText();
  const { mobile, checksMobile } = useVerificationMethods();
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
          onChange={(shouldBeOn) =>
            shouldBeOn ? turnOnPhoneCodes() : push('/phoneVerificationClose')
          }
        />
      )}
    </FactorPage>
  );
}
