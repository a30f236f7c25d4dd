import { inLanguage, LANGUAGES, type ServerText } from '../../http/inLanguage';
import { forSignedIn, type Route } from '../../http/route';

const question = (en: string, zh: string, answerEn: string, answerZh: string) => ({
  title: { en, zh },
  content: { en: answerEn, zh: answerZh },
});

const QUESTIONS: readonly { readonly title: ServerText; readonly content: ServerText }[] = [
  question(
    'What are earn products?',
    '什么是理财产品？',
    'You put idle coins into a product and receive interest in the same coin.',
    '将闲置币种申购理财产品，即可获得同币种的收益。',
  ),
  question(
    'How do flexible and fixed products differ?',
    '活期和定期有什么区别？',
    'Flexible products can be left at any time. Fixed products have a term, and usually a higher rate.',
    '活期产品可随时赎回；定期产品有固定期限，收益率通常更高。',
  ),
  question(
    'When does interest begin?',
    '何时开始计息？',
    'At 00:00 UTC after you subscribe.',
    '申购后的次日 00:00（UTC）开始计息。',
  ),
  question(
    'When is interest paid?',
    '收益何时发放？',
    'Every day at 00:00 UTC for flexible products, at the end of the term for fixed ones.',
    '活期产品每日 00:00（UTC）发放；定期产品到期时发放。',
  ),
  question(
    'How is interest worked out?',
    '收益如何计算？',
    'The amount × the annual rate ÷ 365 for each day, cut to 8 decimals.',
    '每日收益 = 本金 × 年化利率 ÷ 365，保留 8 位小数，不四舍五入。',
  ),
  question(
    'Can I leave a fixed product early?',
    '定期产品可以提前赎回吗？',
    'Where its rules allow it. What leaves early earns nothing in this term.',
    '以产品规则为准。提前赎回的部分不计本期收益。',
  ),
  question(
    'How long does a redemption take?',
    '赎回需要多久到账？',
    'Usually less than two minutes.',
    '通常在两分钟内到达现货账户。',
  ),
  question(
    'What is automatic subscription?',
    '什么是自动申购？',
    'Twice a day, at 02:00 and 16:00 UTC, idle coins in your spot account go into the flexible product of their coin.',
    '每日 10:00 和 24:00（UTC+8），现货账户的闲置资产将自动申购对应币种的活期产品。',
  ),
  question(
    'What is automatic reinvestment?',
    '什么是自动复投？',
    'At the end of a fixed term, principal and interest begin the next one.',
    '定期产品到期后，本金和收益自动进入下一期。',
  ),
  question(
    'Are there limits?',
    '申购有限额吗？',
    'Each product has a least amount and a most that one user can hold.',
    '每个产品都有最小申购额和个人持仓上限。',
  ),
  question(
    'Are there fees?',
    '申购或赎回收取手续费吗？',
    'No. Subscribing and redeeming are free.',
    '不收取。申购和赎回均免费。',
  ),
  question(
    'What are the risks?',
    '理财产品有哪些风险？',
    'The price of a coin can fall while it is invested, and rates can change. Read the risk letter before you begin.',
    '持有期间币价可能下跌，利率也可能调整。申购前请阅读风险确认书。',
  ),
];

export const questionRoutes: readonly Route[] = [
  forSignedIn('GET', '/api/earn/product/faq/list', (call) =>
    QUESTIONS.map(({ title, content }, index) => ({
      id: index + 1,
      titleZh: title.zh,
      title: inLanguage(call, title),
      content: inLanguage(call, content),
      sortNumber: index + 1,
      status: 1,
      extList: LANGUAGES.map((language) => ({
        langType: language.replace('-', '_'),
        status: 1,
        title: inLanguage({ headers: { language } }, title),
        content: inLanguage({ headers: { language } }, content),
      })),
    })),
  ),
];
