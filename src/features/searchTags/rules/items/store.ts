// The type of a product in the store.
import { adapterOf, type ItemRecord, legacyTags, raw, textAt } from './fields'
import { INDEX_PAGE, siteFields } from './site'
import { facts, type ItemType, link, named, property, shared, title } from './template'

/**
 * Taking the site's own pairs keeps keys such as "{{site.name}}" the same in product templates and
 * page templates.
 */
const { SITE_NAME, SITE_URL, BUSINESS_NAME, INDEX_SITE } = siteFields

/**
 * Only the text "true" counts as in stock, so a product without stock data is shown as out of
 * stock. Both availability fields depend on this, one as a schema.org address and one as words for
 * the meta tag.
 */
const isInStock = (item: ItemRecord): boolean => textAt(item, 'product.stock.inStock') === 'true'
const price = (item: ItemRecord): string => {
  // The discounted price counts only if it is a number above zero. With "15" and a price of "20"
  // the result is "15", with "0" it is "20". A text that is no number becomes NaN, which fails the
  // comparison, so the ordinary price is used then too.
  const discounted = textAt(item, 'product.price.discountedPrice')
  return Number(discounted) > 0 ? discounted : textAt(item, 'product.price.price')
}

/** Adds the product's page address, which ends in the slug. */
function withSlug(item: ItemRecord, slug: string): ItemRecord {
  const base = textAt(item, 'product.productPageUrl.base')
  // Without a base no address can be formed, so the caller gets the very same item back.
  if (!base) return item
  const product = raw('product')(item)
  // The base "/product-page" and the slug "blue-cup" give the path "/product-page/blue-cup", which
  // PRODUCT_PAGE_URL reads for "{{product.url}}".
  const productPageUrl = { ...product.productPageUrl, path: `${base}/${slug}` }
  // Item, product and page address are copied rather than changed, so the caller's item keeps its
  // old path. The slug itself is replaced only in a product that already has one; others get just
  // the new path.
  return { ...item, product: { ...product, productPageUrl, ...(textAt(item, 'product.slug') && { slug }) } }
}

/**
 * Builds the path to one side of the main picture: media('image', 'url') gives
 * "product.media.mainMedia.image.url".
 */
const media = (part: string, side: string): string => `product.media.mainMedia.${part}.${side}`

/**
 * Values reach the template through the first entry of each field, so "{{product.price}}" is the
 * text chosen by price, not the item's price record. In the structured data an offer without its
 * url, or a picture without its contentUrl, is removed whole, along with everything inside it. The
 * robots tag says "index", but resolveWithPatterns turns it into "noindex" if the site's setting
 * or the owner's pattern asks for that.
 */
export const storeProduct: ItemType = {
  adapter: adapterOf({
    fields: {
      SITE_NAME,
      SITE_URL,
      BUSINESS_NAME,
      INDEX_SITE,
      INDEX_PAGE,
      ID: ['product.id', 'product.id'],
      SKU: ['product.sku', 'product.sku'],
      NAME: ['product.name', 'product.name'],
      DESCRIPTION: ['product.description', 'product.description'],
      PRICE: ['product.price', price],
      CURRENCY: ['product.currency', 'product.price.currency'],
      TYPE: ['product.type', 'product.productType'],
      WEIGHT: ['product.weight', 'product.weight'],
      AVAILABILITY_SCHEMA: [
        'product.availability.schema',
        item => `https://schema.org/${isInStock(item) ? 'InStock' : 'OutOfStock'}`,
      ],
      AVAILABILITY_META_TAG: ['product.availability.metaTag', item => (isInStock(item) ? 'InStock' : 'out of stock')],
      SLUG: ['product.slug', 'product.slug'],
      IMAGE_URL: ['product.image.url', media('image', 'url')],
      IMAGE_WIDTH: ['product.image.width', media('image', 'width')],
      IMAGE_HEIGHT: ['product.image.height', media('image', 'height')],
      IMAGE_ALT: ['product.image.alt', media('image', 'alt')],
      THUMBNAIL_URL: ['product.thumbnail.url', media('thumbnail', 'url')],
      THUMBNAIL_WIDTH: ['product.thumbnail.width', media('thumbnail', 'width')],
      THUMBNAIL_HEIGHT: ['product.thumbnail.height', media('thumbnail', 'height')],
      THUMBNAIL_ALT: ['product.thumbnail.alt', media('thumbnail', 'alt')],
      PRODUCT_PAGE_URL: ['product.url', 'product.productPageUrl.path'],
      PRODUCT_PAGE_BASE_URL: ['product.baseUrl', 'product.productPageUrl.base'],
    },
    offered:
      'site.name product.sku product.name product.description product.price product.currency ' +
      'product.availability.metaTag product.url product.image.url',
    getLegacySeoBlob: legacyTags,
    getBiData: item => ({ id: textAt(item, 'product.id'), name: textAt(item, 'product.name') }),
    // Reads the same place that withSlug writes. After withSlug a product that had a slug returns
    // the new one here.
    getSlug: item => textAt(item, 'product.slug'),
    updateItemDataWithSlug: withSlug,
  }),
  template: {
    tags: [
      title('{{product.name}} | {{site.name}}'),
      named('description', '{{product.description}}'),
      ...shared({
        url: 'product.url',
        image: ['product.image.url', 'product.image.width', 'product.image.height'],
        type: 'product',
      }),
      named('robots', 'index'),
      link('canonical', '{{product.url}}'),
      property('product:price:amount', '{{product.price}}'),
      property('product:price:currency', '{{product.currency}}'),
      property('og:availability', '{{product.availability.metaTag}}'),
      facts({
        '@context': 'https://schema.org/',
        '@type': 'Product',
        name: '{{product.name}}',
        description: '{{product.description}}',
        sku: '{{product.sku}}',
        brand: { '@type': 'Thing', name: '{{site.business.name}}' },
        image: {
          '@type': 'ImageObject',
          height: '{{product.image.height}}',
          width: '{{product.image.width}}',
          contentUrl: '{{product.image.url}}',
          representativeOfPage: true,
          name: '{{product.image.alt}}',
          thumbnail: {
            '@type': 'ImageObject',
            height: '{{product.thumbnail.height}}',
            width: '{{product.thumbnail.width}}',
            contentUrl: '{{product.thumbnail.url}}',
            name: '{{product.thumbnail.alt}}',
          },
        },
        offers: {
          '@type': 'Offer',
          url: '{{product.url}}',
          priceCurrency: '{{product.currency}}',
          price: '{{product.price}}',
          availability: '{{product.availability.schema}}',
          seller: { '@type': 'Organization', name: '{{site.business.name}}', sameAs: '{{site.url}}' },
        },
      }),
    ],
  },
}
