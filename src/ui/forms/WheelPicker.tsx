import { useRef, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { bottomSafeHeight } from '../../shell/commonUtils/metrics';
import { themeConstants } from '../../theme';
import { Layer } from '../layers/Layer';
import { WHEEL_HEIGHT, WHEEL_ROW, Wheel } from './Wheel';

/** The columns of a picker and their chosen values. */
export interface Wheels<Value extends string | number = string> {
  columns: readonly (readonly Value[])[];
  values: readonly Value[];
}

interface WheelPickerProps<Value extends string | number> {
  visible: boolean;
  title: string;
  /**
   * Returns the columns and their values after the member has turned a wheel, or the initial ones without
   * `turned`. It can change columns that depend on others and correct impossible combinations.
   */
  arrange: (turned?: readonly Value[]) => Wheels<Value>;
  onConfirm: (values: Value[]) => void;
  onCancel: () => void;
}

/** The sheet with wheels that all pickers use. */
export function WheelPicker<Value extends string | number>(props: WheelPickerProps<Value>) {
  return (
    <Layer visible={props.visible} kind="sheet" label={props.title} onRequestClose={props.onCancel}>
      <Sheet {...props} />
    </Layer>
  );
}

function Sheet<Value extends string | number>({
  title,
  arrange,
  onConfirm,
  onCancel,
}: WheelPickerProps<Value>) {
  const [{ columns, values }, setWheels] = useState(() => arrange());
  // The values in the middle of the wheels, so that "确定" works while one is still turning.
  const turned = useRef(values);

  const pass = (column: number, row: number) => {
    const value = columns[column]![row]!;
    turned.current = turned.current.map((other, at) => (at === column ? value : other));
  };
  const rest = (column: number, row: number) => {
    pass(column, row);
    const next = arrange(turned.current);
    turned.current = next.values;
    setWheels(next);
  };

  return (
    <View style={styles.sheet}>
      <View style={styles.bar}>
        <Pressable style={styles.button} role="button" onPress={onCancel}>
          <Text style={styles.cancel}>取消</Text>
        </Pressable>
        <Text style={styles.title} numberOfLines={1} role="heading" aria-level={2}>
          {title}
        </Text>
        <Pressable
          style={[styles.button, styles.right]}
          role="button"
          onPress={() => onConfirm([...arrange(turned.current).values])}
        >
          <Text style={styles.confirm}>确定</Text>
        </Pressable>
      </View>
      <View style={styles.wheels}>
        <View style={styles.chosen} />
        {columns.map((items, column) => (
          <Wheel
            // biome-ignore lint/suspicious/noArrayIndexKey: columns stay in their places
            key={column}
            label={columns.length > 1 ? `${title} ${column + 1}` : title}
            items={items}
            index={items.indexOf(values[column]!)}
            onPass={(row) => pass(column, row)}
            onRest={(row) => rest(column, row)}
          />
        ))}
        {FADES.map(({ rows, opacity }) => (
          <View key={rows} pointerEvents="none" style={styles.fades}>
            <View style={[styles.fade, { height: rows * WHEEL_ROW, opacity }]} />
            <View style={[styles.fade, { height: rows * WHEEL_ROW, opacity }]} />
          </View>
        ))}
      </View>
    </View>
  );
}

/** White layers that overlap, so that rows are paler the further they are from the middle. */
const FADES = [
  { rows: 3, opacity: 0.4 },
  { rows: 2, opacity: 0.4 },
  { rows: 1, opacity: 0.4 },
];

const styles = StyleSheet.create({
  sheet: {
    backgroundColor: themeConstants.WHITE_COLOR,
    borderTopLeftRadius: 10,
    borderTopRightRadius: 10,
    paddingBottom: bottomSafeHeight,
  },
  bar: {
    flexDirection: 'row',
    height: 48,
    alignItems: 'center',
    borderBottomWidth: 1,
    borderBottomColor: themeConstants.LINE_BORDER_COLOR,
  },
  button: { height: 48, width: 80, paddingHorizontal: 20, justifyContent: 'center' },
  right: { alignItems: 'flex-end' },
  cancel: { fontSize: 16, color: '#999999' },
  confirm: { fontSize: 16, color: '#6699ff' },
  title: { flex: 1, textAlign: 'center', fontSize: 16, fontWeight: 'bold', color: '#333333' },
  wheels: { flexDirection: 'row', height: WHEEL_HEIGHT, marginVertical: 12, marginHorizontal: 20 },
  chosen: {
    position: 'absolute',
    top: (WHEEL_HEIGHT - WHEEL_ROW) / 2,
    left: 0,
    right: 0,
    height: WHEEL_ROW,
    borderRadius: 5,
    backgroundColor: themeConstants.SELECTABLE_BACK_COLOR,
  },
  fades: { ...StyleSheet.absoluteFill, justifyContent: 'space-between' },
  fade: { backgroundColor: themeConstants.WHITE_COLOR },
});
