import { useQuery } from '@tanstack/react-query';
import { push } from '@/navigation';
import { dataOrThrow, useReloadShown } from '@/net/http';
import { refreshSignedInUser } from '@/session';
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

/** What was changed elsewhere is seen here as soon as the page is. */
const latestUser = {
  queryKey: ['protection'],
  queryFn: () => refreshSignedInUser().then(dataOrThrow),
  staleTime: 0,
};

export function SecurityHomeScreen() {
  const t = useText();
  const { isError, refetch } = useQuery(latestUser);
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
