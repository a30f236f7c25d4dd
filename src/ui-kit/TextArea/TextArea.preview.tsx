/*
 * Shows the text area empty, with too much text and an error, and growing with its text. `Text`
 * holds the value, so each sample can be edited.
 */
import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { TextArea } from './TextArea';

/**
 * 35 characters repeated six times make 210, well below the limit of 500.
 */
const long = 'TQn9Y2khEsLJW1ChVWFMSMeRDow5KcbLSE '.repeat(6);

function Text({ text = '', minLines = 3, maxLines = 3, error = '' }) {
  const [value, setValue] = useState(text);
  return (
    <TextArea
      value={value}
      minLines={minLines}
      maxLines={maxLines}
      error={error}
      onChange={setValue}
      placeholder="请描述您遇到的问题"
      maxLength={500}
    />
  );
}

const preview: Preview = {
  empty: <Text />,
  'longer than its three lines': <Text text={long} error="Too long" />,
  'grows from one line to five': <Text minLines={1} maxLines={5} text={long.slice(0, 70)} />,
};

export default preview;
