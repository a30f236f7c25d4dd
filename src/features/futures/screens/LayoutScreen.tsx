import { isFormAtStart } from '@/data/futures/account';
import { useChoice } from '@/platform/storage';
import { useText } from '@/texts';
import { Choice } from '@/ui-kit/Choice/Choice';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

const LAYOUTS = [
  { atStart: true, text: 'trade_orderOnLeft' },
  { atStart: false, text: 'trade_orderOnRight' },
] as const;

/** On which side of the order book the order form stands. */
export function LayoutScreen() {
  const t = useText();
  const chosen = useChoice(isFormAtStart);
  return (
    <PageFrame bar={<NavigationBar title={t('trade_settingsLayout')} />}>
      <h2 className="mt-3 text-14 text-secondary">{t('trade_orderAreaChoose')}</h2>
      <div className="mt-3 grid grid-cols-2 gap-3">
        {LAYOUTS.map(({ atStart, text }) => (
          <Choice
            key={text}
            chosen={atStart === chosen}
            onClick={() => isFormAtStart.set(atStart)}
            className="flex flex-col gap-3 rounded-xl border p-3 text-12"
          >
            <LayoutPicture formFirst={atStart} />
            {t(text)}
          </Choice>
        ))}
      </div>
    </PageFrame>
  );
}

/** Green and red stand where orders are placed. */
const LayoutPicture = ({ formFirst }: { readonly formFirst: boolean }) => (
  <span
    aria-hidden
    dir="ltr"
    className={`flex h-32 w-full gap-1.5 ${formFirst ? '' : 'flex-row-reverse'}`}
  >
    <span className="flex flex-1 flex-col gap-1.5">
      <span className="flex-1 rounded bg-fill-strong" />
      <span className="h-3 rounded-xs bg-rise" />
      <span className="h-3 rounded-xs bg-fall" />
    </span>
    <span className="flex flex-1 flex-col gap-1.5">
      <span className="flex-1 rounded bg-fill-strong" />
      <span className="flex-1 rounded bg-fill-strong" />
    </span>
  </span>
);
