/*
 * Offers two pictures of the trade page, with the order form on the left or on the right. A tap
 * writes the stored setting at once, and the hook that reads it then moves the highlight, so the
 * screen keeps no state of its own. The pictures fix their direction to left-to-right and reverse
 * the row for the second layout; otherwise a right-to-left language would mirror them and they
 * would contradict their captions.
 */
import { isFormOnLeft } from '@/data/futures/account';
import { useStoredSetting } from '@/platform/storage';
import { useText } from '@/texts';
import { ChoiceButton } from '@/ui-kit/ChoiceButton/ChoiceButton';
import { NavigationBar } from '@/ui-kit/NavigationBar/NavigationBar';
import { PageFrame } from '@/ui-kit/PageFrame/PageFrame';

/**
 * Left and right are a single boolean, as in the stored setting. An entry counts as selected when
 * its value equals the stored one, so exactly one of the two is highlighted.
 */
const LAYOUTS = [
  { formOnLeft: true, text: 'trade_orderOnLeft' },
  { formOnLeft: false, text: 'trade_orderOnRight' },
] as const;

/** Lets the user choose on which side of the order book the order form is displayed. */
export function LayoutScreen() {
  const t = useText();
  const isOnLeft = useStoredSetting(isFormOnLeft);
  return (
    <PageFrame bar={<NavigationBar title={t('trade_settingsLayout')} />}>
      <h2 className="mt-3 text-14 text-secondary">{t('trade_orderAreaChoose')}</h2>
      <div className="mt-3 grid grid-cols-2 gap-3">
        {LAYOUTS.map(({ formOnLeft, text }) => (
          <ChoiceButton
            key={text}
            selected={formOnLeft === isOnLeft}
            onClick={() => isFormOnLeft.set(formOnLeft)}
            className="flex flex-col gap-3 rounded-xl border p-3 text-12"
          >
            <LayoutPicture formOnLeft={formOnLeft} />
            {t(text)}
          </ChoiceButton>
        ))}
      </div>
    </PageFrame>
  );
}

/** Sketch of the trade page. The green and the red bar are the order buttons. */
const LayoutPicture = ({ formOnLeft }: { readonly formOnLeft: boolean }) => (
  <span
    aria-hidden
    dir="ltr"
    className={`flex h-32 w-full gap-1.5 ${formOnLeft ? '' : 'flex-row-reverse'}`}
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
