import { type ReactElement, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSharedValue } from 'react-native-reanimated';
import { Carousel, Pagination } from 'react-native-reanimated-carousel';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';

interface Props<Item> {
  /** The negative height of the transparent header. The slides begin below it. */
  marginTop?: number;
  data: readonly Item[];
  height: number;
  renderItem: (item: Item) => ReactElement;
}

/** Slides over the whole width. They change automatically or with a swipe. */
export function Slides<Item>({ marginTop = 0, data, height, renderItem }: Props<Item>) {
  const progress = useSharedValue(0);
  const [width, setWidth] = useState(0);
  return (
    <View style={{ paddingTop: -marginTop, backgroundColor: AppTheme.navBarColor }}>
      <View style={[styles.slides, { height }]} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
        {width > 0 && data.length > 0 && (
          <Carousel
            data={[...data]}
            style={{ width, height }}
            loop={data.length > 1}
            autoplay={data.length > 1}
            autoplayInterval={5000}
            progress={progress}
            renderItem={({ item }) => renderItem(item)}
            // Otherwise the page below couldn't be scrolled from here.
            onConfigurePanGesture={(gesture) => gesture.activeOffsetX([-10, 10]).failOffsetY([-10, 10])}
          />
        )}
        {data.length > 1 && (
          <Pagination
            count={data.length}
            progress={progress}
            containerStyle={styles.dots}
            dotStyle={styles.dot}
            activeDotStyle={{ backgroundColor: AppTheme.primaryColor }}
          />
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  slides: { overflow: 'hidden', backgroundColor: color.white },
  dots: { position: 'absolute', bottom: 8, alignSelf: 'center', gap: 6 },
  // Visible on pictures and on white.
  dot: { width: 8, height: 8, borderWidth: 1, borderRadius: 4, borderColor: color.white, backgroundColor: color.hint },
});
