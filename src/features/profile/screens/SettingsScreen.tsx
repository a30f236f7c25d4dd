import { useQueryClient } from '@tanstack/react-query';
import { displayCurrency } from '@/data/assets/display';
import { push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { vibrateBriefly, vibrationSetting } from '@/platform/haptics';
import { pushVoiceSetting, setPushVoice } from '@/platform/speech';
import { useStoredSetting } from '@/platform/storage';
import { useAppLocale, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsGroup } from '@/ui-kit/ListRow/SettingsGroup';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { useTheme } from '@/ui-kit/theme';
import { chooseColourVision, choosePriceStyle, colourVisionIcons } from '../settings/chooseColours';
import { chooseLanguage, languageName } from '../settings/chooseLanguage';
import { RisingPriceSwatch } from '../settings/RisingPriceSwatch';
import { showDiagnostics } from '../settings/showDiagnostics';
import { themeLabels } from '../settings/themeLabels';

function changeVibration(isOn: boolean) {
  vibrationSetting.set(isOn);
  vibrateBriefly();
}

/** Settings of this device. They are the same for all accounts. */
export function SettingsScreen() {
  const t = useText();
  const locale = useAppLocale();
  const { mode, style, priceStyle } = useTheme();
  const client = useQueryClient();
  const changeLanguage = async () => {
    // The exchange translates its own texts, so they have to be reloaded.
    if (await chooseLanguage(locale)) void client.invalidateQueries();
  };
  return (
    <PageFrame bar={<NavigationBar title={t('mine_settings')} />}>
      <SettingsGroup>
        <ListRow title={t('mine_language')} value={languageName(locale)} onClick={changeLanguage} />
        <ListRow
          title={t('mine_rate')}
          value={<span dir="ltr">{useStoredSetting(displayCurrency).content}</span>}
          onClick={() => push('/currency')}
        />
        <ListRow
          title={t('mine_settingsOverlayWindow')}
          onClick={() => push('/overlayWindowSettings')}
        />
        <SwitchRow
          title={t('mine_settingsVibrationFeedback')}
          checked={useStoredSetting(vibrationSetting)}
          onChange={changeVibration}
        />
      </SettingsGroup>
      <SettingsGroup>
        <ListRow
          title={t('mine_themes')}
          value={t(themeLabels[mode])}
          onClick={() => push('/themes')}
        />
        <ListRow
          title={t('mine_settingsColorSetting')}
          value={<RisingPriceSwatch priceStyle={priceStyle} />}
          onClick={choosePriceStyle}
        />
        <ListRow
          title={t('mine_settingsStyleSetting')}
          value={<Icon icon={colourVisionIcons[style]} size={16} />}
          onClick={chooseColourVision}
        />
      </SettingsGroup>
      <SettingsGroup>
        <ListRow title={t('mine_settingsNetDetection')} onClick={() => showDiagnostics(locale)} />
        {currentConfig().env !== 'prod' && (
          <ListRow title={t('mine_proxySetting')} onClick={() => push('/settingsProxyScreen')} />
        )}
        <SwitchRow
          title={t('mine_voiceSwitch')}
          checked={useStoredSetting(pushVoiceSetting)}
          onChange={setPushVoice}
        />
      </SettingsGroup>
    </PageFrame>
  );
}
