import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { chooseTheme, type ThemeMode, useTheme } from '@/ui-kit/theme';
import dark from './dark.svg';
import light from './light.svg';
import { themeLabels } from './themeLabels';

/** A small screen in the look that it stands for; what follows the device is half of each. */
export function ThemeTile({ mode }: { readonly mode: ThemeMode }) {
  const t = useText();
  const isChosen = useTheme().mode === mode;
  return (
    <Choice
      chosen={isChosen}
      onClick={() => chooseTheme({ mode })}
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
    </Choice>
  );
}
