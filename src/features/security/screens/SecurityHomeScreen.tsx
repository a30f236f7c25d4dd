import { useQuery } from '@tanstack/react-query';
import { latestUserQuery } from '@/data/security';
import { push } from '@/navigation';
import { useReloadVisibleData } from '@/net/http';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { FactorList } from '../home/FactorList';
import { openPasswordChange } from '../home/openPasswordChange';
import { PasskeyRiskBanner } from '../home/PasskeyRiskBanner';
import { SecurityLevelCard } from '../home/SecurityLevelCard';
import { StaleNotice } from '../home/StaleNotice';

export function SecurityHomeScreen() {
  const t = useText();
  const { isError, refetch } = useQuery(latestUserQuery);
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_securityAccount')} />}
      onRefresh={useReloadVisibleData()}
    >
      {isError && <StaleNotice onRetry={refetch} />}
      <PasskeyRiskBanner onAdd={() => push('/passkeyHomeScreen')} />
      <SecurityLevelCard />
      <FactorList />
      <SettingsGroup>
        <ListRow title={t('mine_loginPwd')} onClick={openPasswordChange} />
        <ListRow title={t('mine_secureAppLock')} onClick={() => push('/securityAppLock')} />
        <ListRow
          title={t('mine_personalDeactivateAccount')}
          onClick={() => push('/deactivateAccount')}
        />
        <ListRow title={t('mine_personalThirdBind')} onClick={() => push('/thirdBind')} />
      </SettingsGroup>
      <SettingsGroup>
        <ListRow title={t('mine_secureAccountActivity')} onClick={() => push('/accountActivity')} />
      </SettingsGroup>
    </PageFrame>
  );
}
