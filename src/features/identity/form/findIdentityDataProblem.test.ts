import { expect, test } from 'vitest';
import type { IdentityData } from '@/data/identity';
import { clearHiddenNames, findIdentityDataProblem } from './findIdentityDataProblem';

const identityData: IdentityData = {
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
])('returns the problem of identity data with %j: %s', (change, problem) => {
  expect(findIdentityDataProblem({ ...identityData, ...change })).toBe(problem);
});

test('sends only the names that the form shows', () => {
  expect(clearHiddenNames(identityData)).toEqual({ ...identityData, userName: '' });
  const fromChina = { ...identityData, ...chinese };
  expect(clearHiddenNames(fromChina)).toEqual({ ...fromChina, familyName: '', name: '' });
});
