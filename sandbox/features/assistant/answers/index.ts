import { inLanguage, type ServerText } from '../../../http/inLanguage';
import type { SignedInCall } from '../../../http/route';
import { coinAnswer, marketAnswer, namedCoin } from './markets';
import { balanceAnswer, orderAnswer, positionAnswer } from './own';
import { TERMS } from './terms';

export type Say = (en: string, zh: string, more?: Omit<ServerText, 'en' | 'zh'>) => string;

interface Topic {
  readonly words: RegExp;
  answer(call: SignedInCall, say: Say): string;
}

/** The first whose words are in a question answers it. */
const TOPICS: readonly Topic[] = [
  { words: /order|委托|订单/i, answer: orderAnswer },
  { words: /position|持仓|仓位/i, answer: positionAnswer },
  { words: /balance|asset|how much|资产|余额|多少钱/i, answer: balanceAnswer },
  { words: /market|rise|fall|gain|trend|行情|涨|跌/i, answer: marketAnswer },
];

const HELP: ServerText = {
  en: `I can tell you about:

- the **price** of a coin, such as BTC
- what **rises and falls** today
- your **balances**, **positions** and **open orders**
- terms such as *liquidation* or *stop loss*

For more, choose an analysis from the menu beside the input.`,
  zh: `我可以为您解答：

- 某个币种的**价格**，例如 BTC
- 今日**涨跌**情况
- 您的**资产**、**持仓**与**当前委托**
- *强平*、*止损* 等交易术语

更多分析请点击输入框旁的菜单。`,
};

/** By fixed rules, from real prices and what the user has. */
export function answerQuestion(call: SignedInCall, question: string): string {
  const say: Say = (en, zh, more) => inLanguage(call, { en, zh, ...more });
  const term = TERMS.find(({ words }) => words.test(question));
  if (term) return term.explain(call, say);
  const coin = namedCoin(call, question);
  if (coin) return coinAnswer(call, say, coin);
  const topic = TOPICS.find(({ words }) => words.test(question));
  return topic ? topic.answer(call, say) : inLanguage(call, HELP);
}
