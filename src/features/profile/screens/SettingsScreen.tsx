import { useQueryClient } from '@tanstack/react-query';
import { displayCurrency } from '@/data/assets/display';
import { push } from '@/navigation';
import { currentConfig } from '@/platform/config';
import { tick, vibration } from '@/platform/haptics';
import { pushVoice, setPushVoice } from '@/platform/speech';
import { useChoice } from '@/platform/storage';
import { useAppLocale, useText } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { ListRow } from '@/ui-kit/ListRow/ListRow';
import { SettingsList } from '@/ui-kit/ListRow/SettingsList';
import { SwitchRow } from '@/ui-kit/ListRow/SwitchRow';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { useTheme } from '@/ui-kit/theme';
import { ColourSwatch } from '../settings/ColourSwatch';
import { chooseLanguage, languageName } from '../settings/chooseLanguage';
import { choosePriceStyle, chooseStyle, styleIcons } from '../settings/chooseLook';
import { showNetwork } from '../settings/showNetwork';
import { themeLabels } from '../settings/themeLabels';

function changeVibration(isOn: boolean) {
  vibration.set(isOn);
  tick();
}

/** How the app speaks, looks and feels on this device, whoever is signed in. */
export function SettingsScreen() {
  const t = useText();
  const locale = useAppLocale();
  const { mode, style, priceStyle } = useTheme();
  const client = useQueryClient();
  const changeLanguage = async () => {
    // The exchange writes its own texts in the user's language too.
    if (await chooseLanguage(locale)) void client.invalidateQueries();
  };
  return (
    <PageFrame bar={<NavigationBar title={t('mine_settings')} />}>
      <SettingsList>
        <ListRow title={t('mine_language')} value={languageName(locale)} onClick={changeLanguage} />
        <ListRow
          title={t('mine_rate')}
          value={<span dir="ltr">{useChoice(displayCurrency).content}</span>}
          onClick={() => push('/currency')}
        />
        <ListRow
          title={t('mine_settingsOverlayWindow')}
          onClick={() => push('/overlayWindowSettings')}
        />
        <SwitchRow
          title={t('mine_settingsVibrationFeedback')}
          checked={useChoice(vibration)}
          onChange={changeVibration}
        />
      </SettingsList>
      <SettingsList>
        <ListRow
          title={t('mine_themes')}
          value={t(themeLabels[mode])}
          onClick={() => push('/themes')}
        />
        <ListRow
          title={t('mine_settingsColorSetting')}
          value={<ColourSwatch of={priceStyle} />}
          onClick={choosePriceStyle}
        />
        <ListRow
          title={t('mine_settingsStyleSetting')}
          value={<Icon icon={styleIcons[style]} size={16} />}
          onClick={chooseStyle}
        />
      </SettingsList>
      <SettingsList>
        <ListRow title={t('mine_settingsNetDetection')} onClick={() => showNetwork(locale)} />
        {currentConfig().env !== 'prod' && (
          <ListRow title={t('mine_proxySetting')} onClick={() => push('/settingsProxyScreen')} />
        )}
        <SwitchRow
          title={t('mine_voiceSwitch')}
          checked={useChoice(pushVoice)}
          onChange={setPushVoice}
        />
      </SettingsList>
    </PageFrame>
  );
}
