import { useRef, useState } from 'react';
import { Keyboard } from 'react-native';
import { alert } from '../../platform/dialogs';
import { useOnce } from '../../shell/useOnce';
import type { ListBody, PageQuery, RequestAction } from '../../store/request';
import { usePagedList } from '../lists/usePagedList';
import { type Choices, type Chosen, filterOf, type SearchFilter } from './filterChoices';
import { type SearchHistoryKind, SearchHistoryManager } from './SearchHistoryManager';

/** The text and filters of a search. */
interface Terms {
  query: string;
  filter: Record<string, string>;
}

export interface SearchOptions<Body extends ListBody<unknown>> {
  request: (search: Terms & PageQuery) => RequestAction<Body>;
  filters: readonly SearchFilter[];
  historyKind: SearchHistoryKind;
  /** The initial text in the field. */
  text?: string;
  /** Shows results at the beginning instead of the search history. */
  startsWithResults?: boolean;
  /** Sends a request when the page opens. By default this is the value of `startsWithResults`. */
  searchesAtOnce?: boolean;
  /** When an empty text finds everything instead of nothing: only after submitting it, or always. */
  findsWithoutText?: 'submitted' | 'always';
}

/** The search starts after this many milliseconds without typing. */
const REST = 2000;

/** The text, filters and results of a search page. `toTop` scrolls to the first result. */
export function useSearch<Body extends ListBody<unknown>>(options: SearchOptions<Body>, toTop: () => void) {
  const { request, filters, historyKind, findsWithoutText, startsWithResults = false } = options;
  const { searchesAtOnce = startsWithResults } = options;
  const [text, setText] = useState(options.text ?? '');
  const [atHistory, setAtHistory] = useState(!startsWithResults);
  const [histories, setHistories] = useState<string[]>([]);
  const [choices, setChoices] = useState<Choices>({});
  /** True between typing and the automatic search. */
  const [resting, setResting] = useState(false);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);
  /** The search to which the results belong. Further pages use it even if the text has changed. */
  const searched = useRef<Terms>({ query: text, filter: {} });
  const results = usePagedList((page) => request({ ...searched.current, paginate: { page, per: 10 } }), {
    enabled: searchesAtOnce,
  });

  const readHistories = () => SearchHistoryManager.getCurrentSearchHistory(historyKind).then(setHistories);
  const stopResting = () => {
    clearTimeout(rest.current);
    setResting(false);
  };
  useOnce(() => {
    readHistories();
    return () => clearTimeout(rest.current);
  });

  function find(query: string, chosen = choices) {
    stopResting();
    toTop();
    searched.current = { query, filter: filterOf(filters, chosen) };
    results.refresh();
  }

  return {
    text,
    atHistory,
    histories,
    choices,
    results,
    searching: resting || results.refreshing,

    type(next: string) {
      stopResting();
      toTop();
      setText(next);
      setAtHistory(!next);
      if (!next) readHistories();
      if (!next && findsWithoutText !== 'always') return;
      setResting(true);
      rest.current = setTimeout(() => find(next), REST);
    },

    submit(next: string) {
      Keyboard.dismiss();
      stopResting();
      setText(next);
      setAtHistory(false);
      SearchHistoryManager.storeSearchHistory(next, historyKind);
      if (next || findsWithoutText) find(next);
    },

    choose(name: string, chosen: Chosen) {
      const before = choices[name];
      if (before?.first === chosen.first && before.second === chosen.second) return;
      const next = { ...choices, [name]: chosen };
      setChoices(next);
      find(text, next);
    },

    deleteHistories() {
      const remove = () => {
        setHistories([]);
        SearchHistoryManager.clearSearchHistory(historyKind);
      };
      alert(
        '',
        '确定要删除搜索历史记录吗',
        [
          { text: '取消', style: 'cancel' },
          { text: '删除', style: 'destructive', onPress: remove },
        ],
        { cancelable: false },
      );
    },
  };
}
