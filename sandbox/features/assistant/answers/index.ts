import { inLanguage, type ServerText } from '../../../http/inLanguage';
import type { SignedInCall } from '../../../http/route';
import { balanceAnswer, orderAnswer, positionAnswer } from './accountAnswers';
import { GLOSSARY } from './glossary';
import { coinAnswer, findMentionedPair, marketAnswer } from './marketAnswers';

export type Translate = (en: string, zh: string, options?: Omit<ServerText, 'en' | 'zh'>) => string;

interface Topic {
  readonly words: RegExp;
  answer(call: SignedInCall, translate: Translate): string;
}

/** In order of priority: the first topic whose words occur in the question answers it. */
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

/**
 * Returns a reply by fixed rules, from current prices and the user's own balances, positions and
 * orders.
 */
export function answerQuestion(call: SignedInCall, question: string): string {
  const translate: Translate = (en, zh, options) => inLanguage(call, { en, zh, ...options });
  const term = GLOSSARY.find(({ words }) => words.test(question));
  if (term) return term.explain(call, translate);
  const coin = findMentionedPair(call, question);
  if (coin) return coinAnswer(call, translate, coin);
  const topic = TOPICS.find(({ words }) => words.test(question));
  return topic ? topic.answer(call, translate) : inLanguage(call, HELP);
}
