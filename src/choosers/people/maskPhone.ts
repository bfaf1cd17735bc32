/** Hides part of a phone number, but leaves enough to distinguish people: "138****0041". */
export const maskPhone = (phone = ''): string =>
  phone.length > 7
    ? `${phone.slice(0, 3)}****${phone.slice(7)}`
    : phone.slice(0, 3) + phone.slice(3).replace(/./g, '*');
