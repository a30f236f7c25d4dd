/** Kind of identity document, such as a passport. */
interface Certificate {
  /** The exchange's code for this type. */
  readonly type: string;
  readonly label: string;
  /** Text keys of the required photos, in the order in which the photos are sent. */
  readonly slots: readonly string[];
}

export const CERTIFICATES: readonly Certificate[] = [
  {
    type: '0',
    label: 'mine_idCard',
    slots: ['mine_uploadIDCardFace', 'mine_uploadIDCardNational', 'mine_uploadHoldIDCard'],
  },
  {
    type: '1',
    label: 'mine_driverLicense',
    slots: [
      'mine_uploadDriveLicense1',
      'mine_uploadDriveLicense2',
      'mine_uploadDriveLicenseHolding',
    ],
  },
  {
    type: '2',
    label: 'mine_passport',
    slots: ['mine_uploadPassport1', 'mine_uploadPassport2', 'mine_uploadPassportHolding'],
  },
  {
    type: '3',
    label: 'mine_other',
    slots: ['mine_uploadOther1', 'mine_uploadOther2', 'mine_uploadOtherHolding'],
  },
];

export const certificateOf = (type: string) =>
  CERTIFICATES.find((certificate) => certificate.type === type);
