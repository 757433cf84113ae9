/*
 * Draws a fixed-size invitation page with two pictures, the member's texts and a QR code made of
 * plain views. Each picture reports the end of its loading to a shared counter, and the last one
 * hands the page's view to `onReady`, so that a snapshot isn't taken with gaps. The QR code needs
 * no such wait because it is computed while drawing.
 */
import qrcode from 'qrcode-generator';
import { type RefObject, useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import people from '../image/invitation_back.png';
import logo from '../image/kinmora_launch_logo.png';
import { palette, themeConstants } from '../theme';
import { StillPicture } from './StillPicture';
import type { FlyerRecord } from './types';

interface FlyerProps {
  flyer: FlyerRecord;
  /** Called when all pictures have loaded. */
  onReady: (view: RefObject<View | null>) => void;
}

/**
 * Must equal the number of `StillPicture` elements that call `count`. If it were higher, `onReady`
 * would never be called; if lower, it would come too early.
 */
const PICTURES = 2;

/** A member's invitation, with a QR code that leads to the sign-up. It is turned into a picture for sharing. */
export function Flyer({ flyer, onReady }: FlyerProps) {
  const view = useRef<View>(null);
  // A ref, because counting must not draw the page again.
  const loaded = useRef(0);
  const count = () => {
    loaded.current += 1;
    if (loaded.current === PICTURES) onReady(view);
  };
  // `collapsable={false}` keeps a native view for the ref. Otherwise React Native may leave out a
  // view that only serves layout, and there would be nothing to capture.
  return (
    <View ref={view} style={styles.page} collapsable={false}>
      <StillPicture source={logo} style={styles.logo} onLoadEnd={count} />
      <Text style={styles.title}>{flyer.title}</Text>
      <Text style={styles.line}>{flyer.text.top}</Text>
      <View style={styles.window}>
        <StillPicture source={people} style={styles.people} onLoadEnd={count} />
      </View>
      <View style={styles.foot}>
        <Code text={flyer.url} />
        <Text style={styles.call}>{flyer.text.bottom}</Text>
      </View>
    </View>
  );
}

const CODE_SIZE = 104;

/** Draws a QR code: one view for each unbroken dark part of a row. */
function Code({ text }: { text: string }) {
  // With 0 the library picks the smallest code that holds the text; `M` is the error correction
  // level. The number of modules therefore varies with the length of the address.
  const code = qrcode(0, 'M');
  code.addData(text);
  code.make();
  const count = code.getModuleCount();
  // Usually a fraction: 25 modules give 104 / 25 = 4.16.
  const side = CODE_SIZE / count;
  const runs: { row: number; from: number; length: number }[] = [];
  for (let row = 0; row < count; row++) {
    for (let column = 0; column < count; column++) {
      if (!code.isDark(row, column)) continue;
      const from = column;
      // Moves `column` to the first light module after the run. With dark modules at 2, 3 and 4,
      // it stops at 5 and the run is 3 long. The outer loop then goes on at 6, which misses
      // nothing since 5 is light.
      while (column < count && code.isDark(row, column)) column++;
      runs.push({ row, from, length: column - from });
    }
  }
  return (
    <View style={styles.code}>
      {runs.map(({ row, from, length }) => (
        <View
          key={`${row} ${from}`}
          style={[
            styles.run,
            // Slightly higher than the row, to avoid thin light lines between the rows.
            { top: row * side, left: from * side, width: length * side, height: side + 0.2 },
          ]}
        />
      ))}
    </View>
  );
}

const { TEXT_COLOR, WHITE_COLOR } = themeConstants;
const WIDTH = 360;

/**
 * The page is 360 by 540. `window` sits directly on `foot`, so its `bottom` must equal the height
 * of `foot`. `people` is scaled to about 699 high and moved up by 258, so the window shows its
 * part from 258 to 438.
 */
const styles = StyleSheet.create({
  page: { width: WIDTH, height: WIDTH * 1.5, backgroundColor: '#f6ede0' },
  logo: { width: 90, height: 35, marginTop: 24, marginLeft: 24 },
  title: {
    marginTop: 24,
    marginHorizontal: 24,
    fontSize: 24,
    lineHeight: 32,
    fontWeight: 'bold',
    color: TEXT_COLOR,
  },
  line: { marginTop: 8, marginHorizontal: 24, fontSize: 14, lineHeight: 20, color: palette.inkSoft },
  /** Shows only the people from a larger picture, without its text. */
  window: { position: 'absolute', bottom: 144, width: WIDTH, height: 180, overflow: 'hidden' },
  people: { position: 'absolute', top: -258, width: WIDTH, height: (WIDTH * 1456) / 750 },
  foot: {
    position: 'absolute',
    bottom: 0,
    width: WIDTH,
    height: 144,
    padding: 20,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 20,
    backgroundColor: WHITE_COLOR,
  },
  code: { width: CODE_SIZE, height: CODE_SIZE },
  run: { position: 'absolute', backgroundColor: TEXT_COLOR },
  call: { flex: 1, fontSize: 16, lineHeight: 24, fontWeight: 'bold', color: TEXT_COLOR },
});
