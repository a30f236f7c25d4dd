import type { LeaderProfile } from '@/data/copying/leaders';
import { useText } from '@/texts';
import { Avatar } from '@/ui-kit/Avatar/Avatar';
import { LinkText } from '@/ui-kit/LinkText/LinkText';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { CollapsibleSection } from '../../CollapsibleSection';
import { showLeadAgreement } from '../showLeadAgreement';
import { CopySettingRows } from './CopySettingRows';
import { PrivacyRows } from './PrivacyRows';
import { ProfitShareField } from './ProfitShareField';
import { StopLeadingButton } from './StopLeadingButton';
import { useLeadSettings } from './useLeadSettings';

/** Settings of a lead trader: profit share, copying and privacy. */
export function LeadSettingsForm({ ownProfile }: { readonly ownProfile: LeaderProfile }) {
  const t = useText();
  const settings = useLeadSettings(ownProfile);
  const agreement = t('trade_xxxTraderAgreement', { name: t('common_appName') });
  return (
    <div className="space-y-4">
      <div className="flex items-center gap-2 py-2">
        <Avatar source={ownProfile.avatar} name={ownProfile.nickName} size={36} />
        <div className="min-w-0 flex-1">
          <h2 className="own-text-direction truncate font-bold text-14">{ownProfile.nickName}</h2>
          <p className="text-11 text-secondary">
            {t('trade_traderForDays', { days: ownProfile.leaderDays ?? '--' })}
          </p>
        </div>
        <StopLeadingButton />
      </div>
      <ProfitShareField saved={ownProfile.profitShareRatio} />
      <CollapsibleSection title={t('trade_copySettings')} isOpenAtFirst>
        <SettingsGroup>
          <CopySettingRows {...settings} />
        </SettingsGroup>
      </CollapsibleSection>
      <CollapsibleSection title={t('trade_privacySettings')} isOpenAtFirst>
        <SettingsGroup>
          <PrivacyRows {...settings} />
        </SettingsGroup>
      </CollapsibleSection>
      <p className="text-12 text-secondary">
        <LinkText
          text={t('trade_clickView', { agreement })}
          links={[{ text: agreement, onClick: showLeadAgreement }]}
        />
      </p>
    </div>
  );
}
