import { useState } from 'react';
import type { Preview } from '../preview/Preview';
import { SearchBar } from './SearchBar';
import { SearchField, SearchLink } from './SearchField';

function Search({ text = '' }) {
  const [value, setValue] = useState(text);
  return <SearchField value={value} onChange={setValue} />;
}

const preview: Preview = {
  empty: <Search />,
  filled: <Search text="BTC" />,
  'on top of a page': <SearchBar value="BTC" onChange={() => {}} onCancel={() => {}} />,
  'leads to a page': <SearchLink onClick={() => {}} />,
};

export default preview;
