interface Slot {
  /** Text key for the slot while it has no photo. */
  readonly label: string;
  /** Text key of the message if the user submits without this photo. */
  readonly missingMessage: string;
}

interface Certificate {
  /** Number of this type at the exchange. */
  readonly type: string;
  readonly label: string;
  /** Required photos, in the order in which they are sent. */
  readonly slots: readonly Slot[];
}

const slot = (label: string, missingMessage: string): Slot => ({
  label,
  missingMessage,
});

export const CERTIFICATES: readonly Certificate[] = [
  {
    type: '0',
    label: 'mine_idCard',
    slots: [
      slot('mine_uploadIDCardFace', 'mine_selectIDCardFace'),
      slot('mine_uploadIDCardNational', 'mine_selectIDCardNational'),
      slot('mine_uploadHoldIDCard', 'mine_selectHoldIDCard'),
    ],
  },
  {
    type: '1',
    label: 'mine_driverLicense',
    slots: [
      slot('mine_uploadDriveLicense1', 'mine_selectDriveLicense1'),
      slot('mine_uploadDriveLicense2', 'mine_selectDriveLicense2'),
      slot('mine_uploadDriveLicenseHolding', 'mine_selectDriveLicenseHolding'),
    ],
  },
  {
    type: '2',
    label: 'mine_passport',
    slots: [
      slot('mine_uploadPassport1', 'mine_selectUploadPassport1'),
      slot('mine_uploadPassport2', 'mine_selectUploadPassport2'),
      slot('mine_uploadPassportHolding', 'mine_selectUploadPassportHolding'),
    ],
  },
  {
    type: '3',
    label: 'mine_other',
    slots: [
      slot('mine_uploadOther1', 'mine_selectUploadOther1'),
      slot('mine_uploadOther2', 'mine_selectUploadOther2'),
      slot('mine_uploadOtherHolding', 'mine_selectUploadOtherHolding'),
    ],
  },
];

export const certificateOf = (type: string) =>
  CERTIFICATES.find((certificate) => certificate.type === type);
