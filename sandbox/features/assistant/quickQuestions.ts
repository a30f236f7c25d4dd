import { inLanguage, type ServerText } from '../../http/inLanguage';
import type { Call } from '../../http/route';

const QUESTIONS: readonly ServerText[] = [
  { en: 'How is BTC today?', zh: 'BTC 今天行情如何？' },
  { en: 'What rises most today?', zh: '今天哪些币涨得最多？' },
  { en: 'What are my assets worth?', zh: '我的资产有多少？' },
  { en: 'How are my positions?', zh: '我的持仓怎么样？' },
  { en: 'Which orders are open?', zh: '我有哪些未成交委托？' },
  { en: 'What is a liquidation?', zh: '什么是强平？' },
  { en: 'How do I set a stop loss?', zh: '如何设置止损？' },
];

export const quickQuestions = (call: Call) =>
  QUESTIONS.map((question) => inLanguage(call, question));
