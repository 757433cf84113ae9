/*
 * Joins the filter bar to the panel of the open filter. Its only state is which filter is open;
 * the choices belong to the parent. Presses on the bar, on the ground and the back action go
 * through `toggle`, which lets the panel slide shut before the state changes. A pick arrives in
 * `choose` after the panel has closed by itself, and is then passed on through `onChoose`.
 */
import { type ReactNode, useContext, useEffect, useEffectEvent, useRef, useState } from 'react';
import { Keyboard, StyleSheet, View } from 'react-native';
import { onBack } from '../../platform/backHandler';
import { keepFocus } from '../../platform/focus';
import { FocusedContext } from '../../shell/navigation';
import { reach } from '../layers/Layer';
import { Touch } from '../Touch';
import { DropdownSelector, type DropdownSelectorHandle } from './DropdownSelector';
import { FilterBar } from './FilterBar';
import { type Choices, type Chosen, captionOf, type SearchFilter } from './filterChoices';

interface SearchFiltersProps {
  filters: readonly SearchFilter[];
  choices: Choices;
  /** The text in the search field. When it changes, the open options close. */
  text: string;
  onChoose: (name: string, chosen: Chosen) => void;
  /** The search results. */
  children: ReactNode;
}

/** The filters above the search results. The options of the open filter cover the results. */
export function SearchFilters({ filters, choices, text, onChoose, children }: SearchFiltersProps) {
  const selector = useRef<DropdownSelectorHandle>(null);
  /** The open filter, and the option of its first column whose second column is shown. */
  const [opened, setOpened] = useState<{ name: string; first?: string; text: string }>();
  // Comparing the texts closes the options in the same render in which the text changes, without
  // an effect or an animation.
  const open = opened?.text === text ? opened : undefined;
  const setOpen = (next?: { name: string; first?: string }) => setOpened(next && { ...next, text });
  const filter = filters.find(({ name }) => name === open?.name);
  const chosen = filter && choices[filter.name];
  // The option being browsed goes before the one already chosen. If A is chosen and B is browsed,
  // B's values are shown, and none is highlighted until A is shown again.
  const first = open?.first ?? chosen?.first;
  const page = useRef<View>(null);
  // Holds the function that `keepFocus` returned on opening, to be called on closing.
  const toFilter = useRef(() => {});

  function toggle(name: string) {
    Keyboard.dismiss();
    // Pressing the open filter closes it, and pressing another one switches to it.
    const next = name === open?.name ? undefined : { name };
    if (next) toFilter.current = keepFocus(page.current);
    else toFilter.current();
    // When switching, the old panel closes first and the new one then mounts under its own key.
    // Without that key the old instance would stay, already marked as closing.
    if (filter) selector.current?.close(() => setOpen(next));
    else setOpen(next);
  }

  function choose(name: string, choice: Chosen) {
    toFilter.current();
    setOpen(undefined);
    onChoose(name, choice);
  }

  const inFront = useContext(FocusedContext);
  const closes = inFront && !!filter;
  // Reads the filter that is open when the back action comes, so switching filters needs no new
  // registration.
  const close = useEffectEvent(() => filter && toggle(filter.name));
  // Registered only while a filter is open and this screen is in front. The value from `onBack`
  // serves as the cleanup of the effect.
  useEffect(() => (closes ? onBack(() => close(), 'layer') : undefined), [closes]);

  return (
    <View ref={page} style={styles.page}>
      <FilterBar
        filters={filters.map((each) => ({ name: each.name, title: captionOf(each, choices) }))}
        selectedFilter={open?.name}
        onPress={toggle}
      />
      <View style={styles.page} {...reach(!filter)}>
        {children}
      </View>
      {filter ? (
        <>
          <Touch label="收起" style={[styles.over, styles.ground]} onPress={() => toggle(filter.name)} />
          <DropdownSelector
            key={filter.name}
            ref={selector}
            data={filter.options}
            defaultOption={filter.defaultTitle}
            singleSelector={typeof filter.options[0] !== 'object'}
            selectedFirst={first}
            selectedSecond={first === chosen?.first ? chosen?.second : undefined}
            onSelecteFirst={(value, final) =>
              final ? choose(filter.name, { first: value }) : setOpen({ name: filter.name, first: value })
            }
            onSelecteSecond={(value) => first && choose(filter.name, { first, second: value })}
            customizedStyles={styles.over}
          />
        </>
      ) : null}
    </View>
  );
}

/**
 * `ground` must follow `over` in the style list, so that its `auto` replaces `box-none` and it
 * receives presses.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  /** Lets presses next to the options through to `ground`, which closes them. */
  over: { top: 50, bottom: 0, pointerEvents: 'box-none' },
  ground: { position: 'absolute', width: '100%', pointerEvents: 'auto' },
});
