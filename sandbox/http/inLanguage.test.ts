import { expect, test } from 'vitest';
import { inLanguage } from './inLanguage';

const inPersian = (en: string) => inLanguage({ headers: { language: 'fa-IR' } }, { en, zh: '' });

test('a refusal is translated whatever figures it names', () => {
  expect(inPersian('At least 10.5 USDT and at most 2,000 USDT have to arrive')).toBe(
    'مقدار دریافتی باید دست‌کم \u206610.5 USDT\u2069 و حداکثر \u20662,000 USDT\u2069 باشد',
  );
});

test('a notice that stays English keeps its markup', () => {
  const notice = '<h3>What changes</h3><p>Funding is settled at 00:00 and 08:00 (UTC).</p>';
  expect(inPersian(notice)).toBe(notice);
});
