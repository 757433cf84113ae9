/*
 * Stacks a drink from back to front: the coloured liquid, the picture of the vessel and, if there
 * is one, a garnish at the rim. The vessel's data say where the liquid area lies and how round its
 * bottom is. The stack is laid out at a fixed size and then scaled as a whole, so those positions
 * hold at any scale.
 */
import { StyleSheet, View } from 'react-native';
import { Picture } from '../../ui/Picture';
import type { Drink } from './drinks';

/**
 * The unscaled edge length, to which the vessel's positions refer. At scale 0.86 the outer box
 * takes 72 × 0.86 = 61.92 points.
 */
const SIZE = 72;

/** Draws a drink at its current level. The picture of the glass lies over the liquid. */
export function Glass({ drink, percent, scale = 1 }: { drink: Drink; percent: number; scale?: number }) {
  const { picture, inside, round, rim } = drink.vessel;
  // A drink without a garnish gets a foam layer of 7 points; one with a garnish gets a thin shine
  // of 3. An empty glass gets neither.
  const foam = !drink.garnish;
  return (
    <View aria-hidden style={{ width: SIZE * scale, height: SIZE * scale }}>
      <View style={[styles.glass, { transform: [{ scale }] }]}>
        <View
          style={[styles.inside, inside, { borderBottomLeftRadius: round, borderBottomRightRadius: round }]}
        >
          <View style={{ height: `${percent}%`, backgroundColor: drink.liquid }}>
            {percent ? <View style={foam ? styles.foam : styles.shine} /> : null}
          </View>
        </View>
        <Picture source={picture} style={styles.vessel} />
        {drink.garnish ? (
          <Picture source={drink.garnish} style={[styles.garnish, { left: rim[0], top: rim[1] }]} />
        ) : null}
      </View>
    </View>
  );
}

/**
 * A transform doesn't change the layout, so the outer box reserves the scaled size. The origin
 * must be the top left corner: scaled around its centre at 0.86, the glass would sit 5.04 points
 * too far right and down.
 */
const styles = StyleSheet.create({
  glass: { width: SIZE, height: SIZE, transformOrigin: 'top left' },
  inside: {
    position: 'absolute',
    justifyContent: 'flex-end',
    overflow: 'hidden',
    backgroundColor: 'rgba(255, 255, 255, 0.55)',
  },
  shine: { height: 3, backgroundColor: 'rgba(255, 255, 255, 0.38)' },
  foam: { height: 7, backgroundColor: '#FFF6E9' },
  vessel: { position: 'absolute', top: 0, left: 0, width: SIZE, height: SIZE },
  garnish: { position: 'absolute', width: 24, height: 24 },
});
