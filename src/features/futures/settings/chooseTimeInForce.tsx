import { setTimeInForce, TIMES_IN_FORCE, type TimeInForce } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { ExplainedOption } from './ExplainedOption';

const OPTION_TEXTS: Readonly<
  Record<TimeInForce, { readonly title: string; readonly description?: string }>
> = {
  GTC: { title: 'trade_advSetGtcTitle' },
  IOC: { title: 'trade_advSetIocTitle', description: 'trade_advSetIocDesc' },
  FOK: { title: 'trade_advSetFokTitle', description: 'trade_advSetFokDesc' },
  'Post Only': { title: 'trade_advSetPostOnlyTitle', description: 'trade_advSetPostOnlyDesc' },
};

/** Lets the user choose the time in force of limit orders. */
export async function chooseTimeInForce(current: TimeInForce) {
  const index = await chooseOption({
    title: l10nTranslate('trade_advSet'),
    options: TIMES_IN_FORCE.map((timeInForce) => {
      const { title, description } = OPTION_TEXTS[timeInForce];
      return {
        label: timeInForce,
        content: (
          <ExplainedOption
            title={`${timeInForce} · ${l10nTranslate(title)}`}
            description={description && l10nTranslate(description)}
          />
        ),
      };
    }),
    selected: TIMES_IN_FORCE.indexOf(current),
  });
  const selected = index === undefined ? undefined : TIMES_IN_FORCE[index];
  if (selected) setTimeInForce(selected);
}
