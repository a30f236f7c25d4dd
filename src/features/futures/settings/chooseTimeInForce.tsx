import { setTimeInForce, TIMES_IN_FORCE, type TimeInForce } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { ExplainedOption } from './ExplainedOption';

const WORDS: Readonly<Record<TimeInForce, { readonly title: string; readonly text?: string }>> = {
  GTC: { title: 'trade_advSetGtcTitle' },
  IOC: { title: 'trade_advSetIocTitle', text: 'trade_advSetIocDesc' },
  FOK: { title: 'trade_advSetFokTitle', text: 'trade_advSetFokDesc' },
  'Post Only': { title: 'trade_advSetPostOnlyTitle', text: 'trade_advSetPostOnlyDesc' },
};

/** Lets the user choose the time in force of limit orders. */
export async function chooseTimeInForce(current: TimeInForce) {
  const index = await chooseOption({
    title: l10nTranslate('trade_advSet'),
    options: TIMES_IN_FORCE.map((strategy) => {
      const { title, text } = WORDS[strategy];
      return {
        label: strategy,
        content: (
          <ExplainedOption
            title={`${strategy} · ${l10nTranslate(title)}`}
            description={text && l10nTranslate(text)}
          />
        ),
      };
    }),
    selected: TIMES_IN_FORCE.indexOf(current),
  });
  const selected = index === undefined ? undefined : TIMES_IN_FORCE[index];
  if (selected) setTimeInForce(selected);
}
