import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { setTheme, type ThemeMode, useTheme } from '@/ui-kit/theme';
import dark from './dark.svg';
import light from './light.svg';
import { themeLabels } from './themeLabels';

/**
 * Button with a small preview of the theme. The preview for the device's theme is half light, half
 * dark.
 */
export function ThemeTile({ mode }: { readonly mode: ThemeMode }) {
  const t = useText();
  const isChosen = useTheme().mode === mode;
  return (
    <ChoiceButton
      selected={isChosen}
      onClick={() => setTheme({ mode })}
      className="flex min-w-0 flex-col items-center gap-3 rounded-xl border px-2 pt-4 pb-3"
    >
      <span className="relative h-25 w-15.5 overflow-clip rounded-lg border">
        <img src={mode === 'light' ? light : dark} alt="" />
        {mode === 'system' && (
          <img
            src={light}
            alt=""
            className="absolute inset-0 [clip-path:polygon(0_0,100%_0,0_100%)]"
          />
        )}
      </span>
      <span className="wrap-anywhere text-center font-medium text-12">{t(themeLabels[mode])}</span>
    </ChoiceButton>
  );
}
