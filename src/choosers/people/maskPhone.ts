/** Enough of a number to tell people apart: "138****0041". */
export const maskPhone = (phone = ''): string =>
  phone.length > 7
    ? `${phone.slice(0, 3)}****${phone.slice(7)}`
    : phone.slice(0, 3) + phone.slice(3).replace(/./g, '*');
