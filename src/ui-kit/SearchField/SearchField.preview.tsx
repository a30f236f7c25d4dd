import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { SearchField, SearchLink } from './SearchField';

function Shown({ text = '' }) {
  const [value, setValue] = useState(text);
  return <SearchField value={value} onChange={setValue} />;
}

const preview: Preview = {
  empty: <Shown />,
  filled: <Shown text="BTC" />,
  'leads to a page': <SearchLink onClick={() => {}} />,
};

export default preview;
