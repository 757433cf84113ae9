/*
 * Merges five maps of sample pages and shows either a menu of their names or the chosen page. A
 * name that isn't in the merged table falls back to the menu.
 */
import { type ReactNode, useState } from 'react';
import { ScrollView } from 'react-native';
import { commonStyles } from '../commonStyles';
import { StaticCell } from '../StaticCell';
import { controls } from './controls';
import { fields } from './fields';
import { lists } from './lists';
import { rows } from './rows';
import { sections } from './sections';

/**
 * Later spreads win, so a key used in two maps would silently hide the earlier page.
 */
const parts: Record<string, () => ReactNode> = { ...rows, ...sections, ...controls, ...fields, ...lists };

/** For development and tests: shows one group (`part`) of components with usual, long and missing texts. */
export default function Gallery({ route }: { route: { params: { part?: string } } }) {
  // The route is read only for the initial state; later param changes don't switch the page.
  const [part, setPart] = useState(route.params?.part ?? '');
  const Part = parts[part];
  if (Part) return <Part />;
  return (
    <ScrollView style={commonStyles.scrollView}>
      {Object.keys(parts).map((name) => (
        <StaticCell
          key={name}
          title={name}
          hasAccessory
          hasBottomBorder
          staticCellStyle={side}
          onPress={() => setPart(name)}
        />
      ))}
    </ScrollView>
  );
}

const side = { paddingHorizontal: 15 };
