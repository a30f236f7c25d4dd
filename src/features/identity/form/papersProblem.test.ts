import { expect, test } from 'vitest';
import type { Papers } from '@/data/identity';
import { papersProblem, papersToSend } from './papersProblem';

const papers: Papers = {
  countryCode: 'DE',
  numberCode: '+49',
  certificateType: '2',
  certificateNumber: ' C01 ',
  userName: '张三',
  familyName: 'Erika',
  name: 'Mustermann',
  firstPhoto: '',
  secondPhoto: '',
  thirdPhoto: '',
};
const chinese = { countryCode: 'CN', numberCode: '+86' };

test.each([
  [{}, null],
  [{ countryCode: '' }, 'mine_selectCountry'],
  [{ certificateType: '' }, 'mine_selectCertificateType'],
  [{ certificateNumber: '  ' }, 'mine_inputCertificateId'],
  [{ name: ' ' }, 'mine_inputKycName'],
  [{ ...chinese, familyName: '', name: '' }, null],
  [{ ...chinese, userName: ' ' }, 'mine_inputKycName'],
])('papers with %j', (change, problem) => {
  expect(papersProblem({ ...papers, ...change })).toBe(problem);
});

test('only the names on the screen are sent', () => {
  expect(papersToSend(papers)).toEqual({ ...papers, userName: '' });
  const fromChina = { ...papers, ...chinese };
  expect(papersToSend(fromChina)).toEqual({ ...fromChina, familyName: '', name: '' });
});
