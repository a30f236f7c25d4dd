import { useStore } from 'zustand';
import { push, termsPageUrl } from '@/navigation';
import { APP_BUILD, APP_VERSION, buildSettings } from '@/platform/config';
import { openExternalLink } from '@/platform/externalLink';
import { useText } from '@/texts';
import { BrandMark } from '@/ui-kit/BrandMark/BrandMark';
import { copyAndConfirm } from '@/ui-kit/copyAndConfirm';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { Spinner } from '@/ui-kit/Spinner/Spinner';
import { offerUpdate, updateCheck } from '@/views/appUpdate';

export function AboutScreen() {
  const t = useText();
  const openTerms = (name: 'agreement' | 'privacy', title: string) =>
    push('/goWebView', { url: termsPageUrl(name), title });
  const agreement = t('mine_personalUserAgreement');
  const privacy = t('mine_personalPrivacyPolicy');
  const { socialPage } = buildSettings;
  return (
    <PageFrame bar={<NavigationBar title={t('mine_personalAboutUs')} />}>
      <div className="flex flex-col items-center pt-9 pb-2">
        <span className="grid size-22 place-items-center rounded-[21px] border bg-surface">
          <BrandMark size={56} />
        </span>
        <h2 className="mt-4 font-bold text-18">{t('common_appName')}</h2>
        <PressableSurface
          onClick={() => copyAndConfirm(APP_BUILD)}
          className="mt-1 rounded-lg px-3 py-1.5 text-center text-12 text-secondary"
        >
          <span className="block">{t('mine_personalVersion', { version: APP_BUILD })}</span>
          <bdi>v {APP_VERSION}</bdi>
        </PressableSurface>
      </div>
      <SettingsGroup>
        <ListRow
          title={t('mine_personalCheckUpdate')}
          value={<UpdateState />}
          onClick={() => offerUpdate('settings')}
        />
        <ListRow title={agreement} onClick={() => openTerms('agreement', agreement)} />
        <ListRow title={privacy} onClick={() => openTerms('privacy', privacy)} />
        <ListRow title={t('mine_personalLicences')} onClick={() => push('/licences')} />
        {socialPage && (
          <ListRow title={t('mine_personalFollowX')} onClick={() => openExternalLink(socialPage)} />
        )}
      </SettingsGroup>
    </PageFrame>
  );
}

function UpdateState() {
  const t = useText();
  const { runningFor, hasNewVersion } = useStore(updateCheck);
  if (runningFor) return <Spinner size={15} />;
  return (
    <span className="flex items-center gap-1.5">
      {hasNewVersion && <span className="size-1.5 rounded-full bg-danger" />}
      {t(hasNewVersion ? 'mine_personalAppUpgradeNewVersion' : 'mine_personalLatestVersion')}
    </span>
  );
}
