import { Eye, Glasses } from 'lucide-react';
import { l10nTranslate } from '@/texts';
import { Icon } from '@/ui-kit/Icon';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { type PriceStyle, setTheme, type ThemeStyle, theme } from '@/ui-kit/theme';
import { RisingPriceSwatch } from './RisingPriceSwatch';

const PRICE_STYLE_OPTIONS = [
  { value: 'redUp', label: 'mine_settingsColorSettingRiseUp' },
  { value: 'greenUp', label: 'mine_settingsColorSettingGreenUp' },
] as const satisfies readonly { value: PriceStyle; label: string }[];

export async function choosePriceStyle() {
  const { priceStyle } = theme.getState();
  const index = await chooseOption({
    title: l10nTranslate('mine_settingsColorSetting'),
    options: PRICE_STYLE_OPTIONS.map(({ value, label }) => ({
      label: l10nTranslate(label),
      leading: <RisingPriceSwatch priceStyle={value} />,
    })),
    selected: PRICE_STYLE_OPTIONS.findIndex(({ value }) => value === priceStyle),
  });
  const option = index === undefined ? undefined : PRICE_STYLE_OPTIONS[index];
  if (option) setTheme({ priceStyle: option.value });
}

export const colourVisionIcons = { normal: Eye, cvd: Glasses };

/** `cvd`: colour vision deficiency. */
const COLOUR_VISION_OPTIONS = [
  { value: 'normal', label: 'mine_defaultOption' },
  { value: 'cvd', label: 'mine_settingsStyleSettingCvd' },
] as const satisfies readonly { value: ThemeStyle; label: string }[];

export async function chooseColourVision() {
  const { style } = theme.getState();
  const index = await chooseOption({
    title: l10nTranslate('mine_settingsStyleSetting'),
    options: COLOUR_VISION_OPTIONS.map(({ value, label }) => ({
      label: l10nTranslate(label),
      leading: <Icon icon={colourVisionIcons[value]} size={16} />,
    })),
    selected: COLOUR_VISION_OPTIONS.findIndex(({ value }) => value === style),
  });
  const option = index === undefined ? undefined : COLOUR_VISION_OPTIONS[index];
  if (option) setTheme({ style: option.value });
}
