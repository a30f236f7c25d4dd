import { chooseOrderStrategy, type OrderStrategy, STRATEGIES } from '@/data/futures/account';
import { l10nTranslate } from '@/texts';
import { chooseOption } from '@/ui-kit/OptionSheet/chooseOption';
import { ExplainedOption } from './ExplainedOption';

const WORDS: Readonly<Record<OrderStrategy, { readonly title: string; readonly text?: string }>> = {
  GTC: { title: 'trade_advSetGtcTitle' },
  IOC: { title: 'trade_advSetIocTitle', text: 'trade_advSetIocDesc' },
  FOK: { title: 'trade_advSetFokTitle', text: 'trade_advSetFokDesc' },
  'Post Only': { title: 'trade_advSetPostOnlyTitle', text: 'trade_advSetPostOnlyDesc' },
};

/** How long limit orders wait for somebody on the other side. */
export async function chooseStrategy(present: OrderStrategy) {
  const chosen = await chooseOption({
    title: l10nTranslate('trade_advSet'),
    options: STRATEGIES.map((strategy) => {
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
    selected: STRATEGIES.indexOf(present),
  });
  const next = chosen === undefined ? undefined : STRATEGIES[chosen];
  if (next) chooseOrderStrategy(next);
}
