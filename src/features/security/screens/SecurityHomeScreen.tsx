import { useQuery } from '@tanstack/react-query';
import { latestUserQuery } from '@/data/security';
import { push } from '@/navigation';
import { useReloadShown } from '@/net/http';
import { useText } from '@/texts';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { FactorList } from '../home/FactorList';
import { LevelCard } from '../home/LevelCard';
import { openPasswordChange } from '../home/openPasswordChange';
import { PasskeyRiskBanner } from '../home/PasskeyRiskBanner';
import { StaleNotice } from '../home/StaleNotice';

export function SecurityHomeScreen() {
  const t = useText();
  const { isError, refetch } = useQuery(latestUserQuery);
  return (
    <PageFrame
      bar={<NavigationBar title={t('mine_securityAccount')} />}
      onRefresh={useReloadShown()}
    >
      {isError && <StaleNotice onRetry={refetch} />}
      <PasskeyRiskBanner onAdd={() => push('/passkeyHomeScreen')} />
      <LevelCard />
      <FactorList />
      <SettingsList>
        <ListRow title={t('mine_loginPwd')} onClick={openPasswordChange} />
        <ListRow title={t('mine_secureAppLock')} onClick={() => push('/securityAppLock')} />
        <ListRow
          title={t('mine_personalDeactivateAccount')}
          onClick={() => push('/deactivateAccount')}
        />
        <ListRow title={t('mine_personalThirdBind')} onClick={() => push('/thirdBind')} />
      </SettingsList>
      <SettingsList>
        <ListRow title={t('mine_secureAccountActivity')} onClick={() => push('/accountActivity')} />
      </SettingsList>
    </PageFrame>
  );
}
