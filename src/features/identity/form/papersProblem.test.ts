import { expect, test } from 'vitest';
import type { IdentityData } from '@/data/identity';
import { clearHiddenNames, papersProblem } from './papersProblem';

const papers: IdentityData = {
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
])('finds the problem of papers with %j: %s', (change, problem) => {
  expect(papersProblem({ ...papers, ...change })).toBe(problem);
});

test('sends only the names that the form shows', () => {
  expect(clearHiddenNames(papers)).toEqual({ ...papers, userName: '' });
  const fromChina = { ...papers, ...chinese };
  expect(clearHiddenNames(fromChina)).toEqual({ ...fromChina, familyName: '', name: '' });
});
