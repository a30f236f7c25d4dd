import { readdirSync, readFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { expect, test } from 'vitest';
import { findTextProblems } from './findTextProblems';
import { readTextFiles } from './readTextFiles';

test("finds no problems in the app's texts", () => {
  const folder = fileURLToPath(new URL('../..', import.meta.url));
  const sources = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((path) => /(?<!\.test|\.preview)\.tsx?$/.test(path))
    .map((path) => readFileSync(`${folder}/${path}`, 'utf8'));
  expect(findTextProblems(readTextFiles(folder), sources)).toEqual([]);
});

test('reports each kind of mistake', () => {
  const files = [
    {
      path: 'a/texts/zh.json',
      language: 'zh',
      texts: { a_one: '一', a_two: '{n}个', a_three: '{', a_five: '{n}条' },
    },
    {
      path: 'a/texts/en.json',
      language: 'en',
      texts: {
        a_two: '{count}',
        a_three: 'x',
        a_five: '{n, plural, one {# row} other {{n} rows}}',
      },
    },
    { path: 'b/texts/en.json', language: 'en', texts: { a_two: '{n}' } },
  ];
  const sources = [
    `const say = useText(); say('a_two'); say(\n  'b_none', { n });`,
    `const tabs = [{ id: 'a_tab_key', title: 'a_four' }];`,
  ];
  expect(findTextProblems(files, sources, ['zh', 'en'])).toEqual([
    'a_two: defined twice in en, also in b/texts/en.json',
    'a_one: missing in en',
    'a_three: zh has an unmatched brace',
    'a_three: en has different variables than zh',
    'a_five: en has # instead of the variable',
    'b_none: used in the code, but in no text file',
    'a_four: used in the code, but in no text file',
  ]);
});

test('reports each kind of mistake in a translation', () => {
  const textFile = (language: string, texts: Record<string, string>) => ({
    path: `a/texts/${language}.json`,
    language,
    texts,
  });
  const files = [
    textFile('zh', { a_days: '{n}天', a_done: '完成', a_gone: '已删除', a_lost: '请稍后再试' }),
    textFile('en', {
      a_days: '{n, plural, one {{n} day} other {{n} days}}',
      a_done: 'Done',
      a_gone: 'It was deleted',
      a_lost: 'Please try again',
    }),
    textFile('ru', {
      a_days: '{n, plural, one {{n} день} other {{n} дня}}',
      a_old: 'Старое',
      a_done: 'Done',
      a_gone: '已删除',
      a_lost: 'Please try again',
    }),
    textFile('vi', { a_days: '{n} ngày', a_done: ' ', a_gone: 'Đã xóa' }),
  ];
  expect(findTextProblems(files, [], ['zh', 'en', 'ru', 'vi'])).toEqual([
    'a/texts/ru.json: the keys are not sorted',
    'a_days: ru lacks the plural forms many,few',
    'a_done: vi is empty',
    'a_gone: ru is still Chinese',
    'a_lost: missing in vi',
    'a_lost: ru is still English',
    'a_old: only in ru, but not in zh or en',
  ]);
});
