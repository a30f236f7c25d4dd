import { Info } from 'lucide-react';
import { useStoredSetting } from '@/platform/storage';
import { l10nTranslate, useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { Icon } from '@/ui-kit/Icon';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';
import { PressableSurface } from '@/ui-kit/PressableSurface/PressableSurface';
import { showTip } from '@/ui-kit/TipSheet/showTip';
import { type OrderLayout, orderLayout } from '../orderArea/orderLayout';

const explainLayouts = () =>
  showTip({
    title: l10nTranslate('trade_orderLayoutSection'),
    message: l10nTranslate('trade_orderLayoutTipMessage'),
  });

const LAYOUTS = [
  { layout: 'left', text: 'trade_orderOnLeft' },
  { layout: 'horizontal', text: 'trade_orderLayoutHorizontal' },
  { layout: 'right', text: 'trade_orderOnRight' },
] as const;

/** Page for choosing the layout of the spot tab. */
export function PreferencesScreen() {
  const t = useText();
  const selectedLayout = useStoredSetting(orderLayout);
  return (
    <PageFrame bar={<NavigationBar title={t('trade_preferenceSettings')} />}>
      <PressableSurface
        onClick={explainLayouts}
        className="touch-target mt-3 flex items-center gap-1 rounded text-14 text-secondary"
      >
        {t('trade_orderLayoutSection')}
        <Icon icon={Info} size={14} className="text-tertiary" />
      </PressableSurface>
      <div className="mt-3 grid grid-cols-3 gap-3">
        {LAYOUTS.map(({ layout, text }) => (
          <ChoiceButton
            key={layout}
            selected={layout === selectedLayout}
            onClick={() => orderLayout.set(layout)}
            className="flex flex-col gap-3 rounded-xl border p-3 text-12"
          >
            <LayoutPicture layout={layout} />
            <span className="line-clamp-4">{t(text)}</span>
          </ChoiceButton>
        ))}
      </div>
    </PageFrame>
  );
}

/** Sketch of a layout. The green and red bars show where orders are placed. */
const LayoutPicture = ({ layout }: { readonly layout: OrderLayout }) => (
  <span aria-hidden dir="ltr" className="flex h-20 w-full gap-1">
    <Column buys={layout !== 'right'} sells={layout === 'left'} />
    <Column buys={layout === 'right'} sells={layout !== 'left'} />
  </span>
);

const Column = ({ buys, sells }: { readonly buys: boolean; readonly sells: boolean }) => (
  <span className="flex flex-1 flex-col gap-0.5">
    <span className="mb-0.5 flex-1 rounded bg-fill-strong" />
    {buys && <span className="h-1.5 rounded-xs bg-rise" />}
    {sells && <span className="h-1.5 rounded-xs bg-fall" />}
  </span>
);
